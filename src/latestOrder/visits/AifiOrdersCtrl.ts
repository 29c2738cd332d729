/*
 * Loads the customer's orders from shops without tills and opens one of them in a window. Loading
 * starts with the screen and again when the network returns, as long as no list has arrived. If
 * the window ends in a wish for help, the support page opens with a message about that order
 * already filled in.
 */
import { shallowReactive } from 'vue'
import type { AifiOrder } from '../../catalogue/stores/aifiOrder'
import { fetchWindow } from '../../foundation/screens/fetchWindow'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { backFromOrders } from '../backFromOrders'
import { supportMessage } from '../supportMessage'

type Uses = Pick<
  Services,
  'actions' | 'autonomousStores' | 'edition' | 'navigation' | 'notices' | 'platform' | 'session' | 'texts'
>

/** What the customer took from shops without tills. */
export class AifiOrdersCtrl {
  /**
   * Null means that no list has arrived yet; an empty list means that there are no orders. The
   * record is shallow, so replace the list instead of changing it in place.
   */
  readonly state = shallowReactive({
    orders: null as readonly AifiOrder[] | null,
    trouble: null as TextKey | null,
  })

  constructor(
    private readonly use: Uses,
    private readonly screen: Screen<'app.aifi-orders'>,
  ) {
    const { actions, platform } = use
    actions.record('access page', { page: 'AifiOrders' })
    screen.onBack(() => backFromOrders(use))
    // An empty list is truthy and counts as arrived, so it isn't asked for again.
    screen.life.onEnd(platform.network.onChange((online) => online && !this.state.orders && void this.load()))
    void this.load()
  }

  async load(): Promise<void> {
    const { autonomousStores, platform } = this.use
    const isAwaited = this.screen.life.ask('orders')
    this.state.trouble = null
    try {
      const reply = await autonomousStores.getAifiOrderList()
      if (isAwaited()) this.state.orders = reply?.orderList ?? []
    } catch (refusal) {
      // Orders from an earlier load stay in place beside the trouble.
      if (isAwaited()) this.state.trouble = reasonOf(refusal, platform)
    }
  }

  async open(order: AifiOrder): Promise<void> {
    const code = await fetchWindow(this.use, () => import('./openAifiOrder'))
    const wantsHelp = code && (await this.screen.life.openOne(() => code.openAifiOrder(this.use, order)))
    // Ends here too if the window's code could not be fetched.
    if (!wantsHelp) return
    const { aifiOrderId, orderId: id, timeOfIssue: time } = order
    const preFillMessage = supportMessage(this.use, { id, time, aifiOrderId })
    void this.use.navigation.go('app.support', { preFillMessage })
  }
}
