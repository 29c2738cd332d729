import type { Services } from '../foundation/services'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'

/** The type of the order that the customer is putting together. */
export class OrderTypeService {
  private orderType: number = ORDER_TYPE.orderAhead

  constructor(private readonly use: Services) {
    use.events.on('orderLeft', () => (this.orderType = ORDER_TYPE.orderAhead))
  }

  getOrderType(): number {
    return this.orderType
  }

  /** Another type empties the cart: prices, times and places depend on it. */
  setOrderType(type: number, keepCart = false): void {
    if (type !== this.orderType && !keepCart) this.use.events.emit('cartOutdated', 'orderType')
    this.orderType = type
  }
}

declare module '../foundation/Events' {
  interface AppEvents {
    /** The cart empties itself. Saved baskets stay. */
    cartOutdated: 'orderType' | 'search'
  }
}
