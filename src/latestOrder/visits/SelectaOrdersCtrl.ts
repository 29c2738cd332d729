/*
 * Loads the customer's orders from vending fridges and hands them to the screen through `Awaited`,
 * which is given the request and the screen's life. Back leads to wherever `backFromOrders`
 * decides.
 */
import type { FridgeOrder } from '../../catalogue/stores/fridgeOrder'
import { Awaited } from '../../foundation/screens/awaited'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { backFromOrders } from '../backFromOrders'

type Uses = Pick<Services, 'actions' | 'autonomousStores' | 'navigation' | 'platform' | 'session'>

/** What the customer took out of vending fridges. */
export class SelectaOrdersCtrl {
  readonly orders: Awaited<readonly FridgeOrder[]>

  constructor(use: Uses, screen: Screen<'app.selecta-orders'>) {
    use.actions.record('access page', { page: 'SelectaOrders' })
    screen.onBack(() => backFromOrders(use))
    this.orders = new Awaited(use, screen.life, async () => {
      const reply = await use.autonomousStores.getSelectaOrderList()
      // A missing reply or list counts as no orders, not as a failure.
      return reply?.orderList ?? []
    })
  }
}
