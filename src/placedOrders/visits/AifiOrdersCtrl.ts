import type { AifiOrder } from '../../catalogue/stores/aifiOrder'
import { Query } from '../../foundation/screens/Query'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { backFromOrders } from '../backFromOrders'
import { supportMessage } from '../supportMessage'

/** What the customer took from shops without tills. */
export class AifiOrdersCtrl {
  readonly orders: Query<readonly AifiOrder[]>

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.aifi-orders'>,
  ) {
    use.actions.record('access page', { page: 'AifiOrders' })
    screen.onBack(() => backFromOrders(use))
    this.orders = new Query(use, screen.life, async () => {
      const reply = await use.autonomousStores.getAifiOrderList()
      return reply?.orderList ?? []
    })
  }

  async open(order: AifiOrder): Promise<void> {
    const { life } = this.screen
    const wantsHelp = await openLate(this.use, life, () => import('./AifiOrderSheet.vue'), { order })
    if (!wantsHelp) return
    const { aifiOrderId, orderId: id, timeOfIssue: time } = order
    const preFillMessage = supportMessage(this.use, { id, time, aifiOrderId })
    void this.use.navigation.go('app.support', { preFillMessage })
  }
}
