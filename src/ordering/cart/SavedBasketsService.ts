import type { Services } from '../../foundation/services'
import { KeptList } from '../../foundation/storage/KeptList'
import { readBaskets, type IncompleteCart } from './savedBaskets'

const KEY = 'savedCartObjects'

/**
 * The baskets that the phone keeps until they are ordered: one for each store and order type, and beside it one that
 * changes an order. Of the two, the one that was changed last is open.
 */
export class SavedBasketsService {
  private readonly kept

  constructor(use: Services) {
    this.kept = new KeptList(use, KEY, readBaskets)
    use.events.on('orderLeft', () => this.kept.forget())
  }

  /** The last changed first. Empty until `populateIncompleteCarts` is done. */
  get baskets(): readonly IncompleteCart[] {
    return this.kept.entries
  }

  async populateIncompleteCarts(): Promise<void> {
    await this.kept.read()
  }

  getAllIncompleteCartByOrderType(orderType: number): IncompleteCart[] {
    return this.baskets.filter((basket) => basket.orderType === orderType)
  }

  keep(basket: IncompleteCart): void {
    void this.kept.change((all) => {
      // A basket whose replaced order is over becomes one like the store's other basket: both are wanted.
      const isNew = all.every(({ id }) => id !== basket.id)
      return [basket, ...all.filter((one) => one.id !== basket.id && !(isNew && isInPlaceOf(basket, one)))]
    })
  }

  /** Puts a basket in the place of one that was ordered, and touches no other. Resolves once the phone was told. */
  replace(id: string, basket: IncompleteCart): Promise<void> {
    return this.kept.change((all) => all.map((one) => (one.id === id ? basket : one)))
  }

  /** Resolves once the phone was told. */
  remove(id: string): Promise<void> {
    return this.kept.change((all) =>
      all.some((one) => one.id === id) ? all.filter((one) => one.id !== id) : all,
    )
  }
}

const isInPlaceOf = (basket: IncompleteCart, other: IncompleteCart): boolean =>
  basket.storeId === other.storeId &&
  basket.orderType === other.orderType &&
  !basket.editOrderDetails === !other.editOrderDetails
