import { shallowReactive } from 'vue'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { backFromOrders } from '../../placedOrders/backFromOrders'
import type { EditedOrder } from '../../orders/history/OrderHistoryService'

/** What the customer has changed about their orders. */
export class OrderHistoryCtrl {
  readonly state = shallowReactive({
    /** All changes of each order. Undefined until the answer has come. */
    editedOrders: undefined as readonly EditedOrder[][] | undefined,
    trouble: null as TextKey | null,
  })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.order-history'>,
  ) {
    const { network } = use.platform
    screen.onBack(() => backFromOrders(use))
    screen.life.onEnd(network.onChange((online) => online && this.state.trouble && void this.load()))
    void this.load()
  }

  async load(): Promise<void> {
    const { orderHistory, platform } = this.use
    const isAwaited = this.screen.life.ask('orders')
    this.state.trouble = null
    try {
      const orders = await orderHistory.list()
      if (isAwaited()) this.state.editedOrders = orders.filter((changes) => changes.length)
    } catch (refusal) {
      if (isAwaited()) this.state.trouble = reasonOf(refusal, platform)
    }
  }
}
