import type { FridgeOrder } from '../../catalogue/stores/fridgeOrder'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { backFromOrders } from '../backFromOrders'

/** What the customer took out of vending fridges. */
export class SelectaOrdersCtrl {
  readonly orders: Query<readonly FridgeOrder[]>

  constructor(use: Services, screen: Screen<'app.selecta-orders'>) {
    use.actions.record('access page', { page: 'SelectaOrders' })
    screen.onBack(() => backFromOrders(use))
    this.orders = new Query(use, screen.life, async () => {
      const reply = await use.autonomousStores.getSelectaOrderList()
      return reply?.orderList ?? []
    })
  }
}
