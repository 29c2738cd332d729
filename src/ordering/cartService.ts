import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'

/** A basket that was left before it was ordered. */
export interface IncompleteCart {
  orderType: number
  [field: string]: unknown
}

export class CartService {
  readonly state = shallowReactive({ incompleteCarts: [] as readonly IncompleteCart[] })

  constructor(private readonly use: Pick<Services, 'events' | 'storage'>) {
    use.events.on('orderLeft', () => (this.state.incompleteCarts = []))
  }

  /** Reads the baskets that the phone keeps. Those of early versions were all ordered ahead. */
  async populateIncompleteCarts(): Promise<void> {
    const stored = await this.use.storage.getCustomData('savedCartObjects').catch(() => null)
    const carts = Array.isArray(stored) ? (stored as Partial<IncompleteCart>[]) : []
    this.state.incompleteCarts = carts.map((cart) => ({ orderType: ORDER_TYPE.orderAhead, ...cart }))
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly cart: CartService
  }
}
