import { shallowRef } from 'vue'
import type { Services } from '../../foundation/services'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'

/** Items that go well with the basket: offered on the way to it, each once. */
export class SuggestedItemService {
  private readonly items = shallowRef<readonly MenuItem[]>([])
  private readonly round = shallowRef(0)
  /** Ids of items that people have had in the basket: who takes one out doesn't want it. */
  private readonly taken = new Set<number>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.clear())
  }

  /** Suggested items, without those that are sold out or in the cart already. */
  retrieve(menuItemIdsInCart: readonly number[]): MenuItem[] {
    return this.items.value.filter((item) => !item.hidden && !menuItemIdsInCart.includes(item.id))
  }

  /** Whether an item is served on the chosen day, and not only as a part of a meal deal. */
  isAvailable(item: MenuItem | null | undefined, store: Store | null, date = new Date()): boolean {
    if (!item?.id) return false
    return this.use.offers.isOffered(item, store, 'suggestions', { date })
  }

  /** Adds an item to the suggestions. False when it can't be had. */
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

  /** Number of times that suggestions were gathered anew: a screen that is kept shows those of the present basket. */
  get rounds(): number {
    return this.round.value
  }

  clear(): void {
    this.items.value = []
    this.taken.clear()
    this.round.value += 1
  }

  /** The item as the store shows it that sells it. */
  private cardOf(item: MenuItem, asked: Store | null): MenuItem {
    const { menuDisplay, menus, stores } = this.use
    const store = stores.getStore(menus.getStoreIdOfMenuItem(item)) ?? asked
    return store ? menuDisplay.displayItem(item, store) : item
  }
}
