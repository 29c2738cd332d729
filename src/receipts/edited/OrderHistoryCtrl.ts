/*
 * Loads the changes customers made to their orders through a `Query` bound to the screen's life,
 * and sends the back button to `backFromOrders`.
 */
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { backFromOrders } from '../../placedOrders/backFromOrders'
import type { EditedOrder } from '../../orders/history/OrderHistoryService'

/** What the customer has changed about their orders. */
export class OrderHistoryCtrl {
  /** All changes of each order. */
  readonly orders: Query<readonly EditedOrder[][]>

  constructor(use: Services, screen: Screen<'app.order-history'>) {
    screen.onBack(() => backFromOrders(use))
    this.orders = new Query(use, screen.life, async () => {
      const orders = await use.orderHistory.list()
      // Orders without changes come as empty lists and are left out: `[[a], []]` becomes `[[a]]`.
      return orders.filter((changes) => changes.length)
    })
  }
}
