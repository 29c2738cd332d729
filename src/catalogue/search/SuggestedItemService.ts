import { shallowRef } from 'vue'
import type { Services } from '../../foundation/services'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'

type Uses = Pick<Services, 'events' | 'menuDisplay' | 'menus' | 'offers' | 'stores'>

/** What goes well with the basket: offered on the way to it, each item once. */
export class SuggestedItemService {
  private readonly items = shallowRef<readonly MenuItem[]>([])
  private readonly round = shallowRef(0)
  /** People have had them in the basket: who takes one out doesn't want it. */
  private readonly taken = new Set<number>()

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => this.clear())
  }

  /** Without what is sold out, and without what is in the cart already. */
  retrieve(menuItemIdsInCart: readonly number[]): MenuItem[] {
    return this.items.value.filter((item) => !item.hidden && !menuItemIdsInCart.includes(item.id))
  }

  /** For the chosen day: only what is served then, and not only as a part of a meal deal. */
  isAvailable(item: MenuItem | null | undefined, store: Store | null, date = new Date()): boolean {
    if (!item?.id) return false
    return this.use.offers.isOffered(item, store, 'suggestions', { date })
  }

  /** False when the item can't be had. */
  addIfAvailable(item: MenuItem | null | undefined, store: Store | null, date?: Date): boolean {
    if (!item || !this.isAvailable(item, store, date)) return false
    if (!this.taken.has(item.id) && !this.items.value.some(({ id }) => id === item.id))
      this.items.value = [...this.items.value, this.cardOf(item, store)]
    return true
  }

  removeItem({ id }: Pick<MenuItem, 'id'>): void {
    this.taken.add(id)
    this.items.value = this.items.value.filter((item) => item.id !== id)
  }

  /** Counts how often they were gathered anew: a screen that is kept shows those of the basket that there is now. */
  get rounds(): number {
    return this.round.value
  }

  clear(): void {
    this.items.value = []
    this.taken.clear()
    this.round.value += 1
  }

  /** As the store shows it that sells the item. */
  private cardOf(item: MenuItem, asked: Store | null): MenuItem {
    const { menuDisplay, menus, stores } = this.use
    const store = stores.getStore(menus.getStoreIdOfMenuItem(item)) ?? asked
    return store ? menuDisplay.displayItem(item, store) : item
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly suggestedItems: SuggestedItemService
  }
}
