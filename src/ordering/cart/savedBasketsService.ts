import type { Services } from '../../foundation/services'
import { KeptList } from '../../foundation/storage/keptList'
import { readBaskets, type IncompleteCart } from './savedBaskets'

type Uses = Pick<Services, 'events' | 'storage'>

const KEY = 'savedCartObjects'

/** The baskets that the phone keeps until they are ordered: one for each store and order type. */
export class SavedBasketsService {
  private readonly kept

  constructor(use: Uses) {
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
    const isItsPlace = ({ id, storeId, orderType }: IncompleteCart) =>
      id === basket.id || (storeId === basket.storeId && orderType === basket.orderType)
    void this.kept.change((all) => [basket, ...all.filter((one) => !isItsPlace(one))])
  }

  /** Resolves once the phone was told. */
  remove(id: string): Promise<void> {
    return this.kept.change((all) =>
      all.some((one) => one.id === id) ? all.filter((one) => one.id !== id) : all,
    )
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly savedBaskets: SavedBasketsService
  }
}
