/*
 * Turns a changing list of dish ids into dishes paired with their outlets, in two computed steps.
 * The first keeps the ids whose menu item is known, in a steady order; the second drops dishes
 * whose store isn't among the current ones or whose outlet doesn't offer them.
 */
import { computed } from 'vue'
import type { MenuItem } from '../../catalogue/records/menu'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { onceEach } from '../../foundation/values/onceEach'
import { Outlet } from './Outlet'

export interface Dish {
  item: MenuItem
  outlet: Outlet
}

/** Dishes of a site's outlets that can be had, whatever menu they stand on. */
export class DishList {
  readonly outletOf: (storeId: number) => Outlet

  /** Dishes whose menu comes later are added at the end, so that nothing moves under the thumb. */
  private readonly known = computed<ReadonlySet<number>>((before) => {
    const { menus } = this.use
    const ids = new Set(this.ids().filter((id) => menus.getMenuItem(id)))
    // Vue passes in the previous result, undefined at first. With 7, 9 before and 9, 4, 7 now, the
    // set becomes 7, 9, 4. An id that vanishes and returns goes to the end.
    return new Set([...(before ?? [])].filter((id) => ids.has(id)).concat([...ids]))
  })

  private readonly offered = computed(() => {
    const here = new Set(this.use.stores.getStores().map(({ id }) => id))
    return [...this.known.value].flatMap((id) => this.dishOf(id, here) ?? [])
  })

  constructor(
    private readonly use: Services,
    life: Lifetime,
    clock: { readonly now: Date },
    private readonly ids: () => readonly number[],
  ) {
    this.outletOf = onceEach((storeId: number) => new Outlet(use, life, storeId, clock))
  }

  get dishes(): readonly Dish[] {
    return this.offered.value
  }

  private dishOf(id: number, here: ReadonlySet<number>): Dish | null {
    const { menus } = this.use
    const item = menus.getMenuItem(id)
    const storeId = menus.getStoreIdOfMenuItem(item)
    if (!item || storeId === null || !here.has(storeId)) return null
    const outlet = this.outletOf(storeId)
    return outlet.offers(item) ? { item, outlet } : null
  }
}
