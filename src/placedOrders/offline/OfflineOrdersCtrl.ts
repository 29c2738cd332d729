import { shallowReactive } from 'vue'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import type { OfflineOrder } from '../../ordering/sending/OfflineOrdersService'
import { backFromOrders } from '../backFromOrders'
import { askForMenus } from '../dishMenus'
import OfflineOrderSheet from './OfflineOrderSheet.vue'

/** The longest that people wait to hear which of their orders have arrived, in milliseconds. */
const PATIENCE = 3_000
/** Milliseconds between two questions. */
const PAUSE = 10_000

/** What was ordered without a network, and still waits for one. */
export class OfflineOrdersCtrl {
  readonly state = shallowReactive({ orders: null as readonly OfflineOrder[] | null })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.offline-orders'>,
  ) {
    use.actions.record('access page', { page: 'OfflineOrders' })
    screen.onBack(() => backFromOrders(use))
    void this.follow()
  }

  /** Opens an order in a window that has come with the screen: without a network, none could be fetched. */
  async open(order: OfflineOrder): Promise<void> {
    await this.screen.life.openOne(() => this.use.platform.windows.open(OfflineOrderSheet, { order }))
  }

  /** Asks again and again until all orders have gone: who has just ordered may stay to see it. */
  private async follow(): Promise<void> {
    await this.load()
    while (this.state.orders?.length) {
      await this.screen.life.pause(PAUSE)
      await this.load()
    }
  }

  private async load(): Promise<void> {
    const { offlineOrders } = this.use
    const orders = await offlineOrders.getOfflineOrders()
    askForMenus(
      this.use,
      orders.map(({ storeId }) => storeId),
    )
    if (orders.length) await settledWithin(PATIENCE, this.dropArrived(orders))
    await this.show()
  }

  /** An answer that comes late still counts. */
  private async dropArrived(orders: readonly OfflineOrder[]): Promise<void> {
    const { frame, offlineOrders } = this.use
    // People follow an order at the foot once it has arrived.
    if ((await offlineOrders.dropArrived(orders)).length) void frame.reloadFooterOrder()
    if (this.state.orders) await this.show()
  }

  private async show(): Promise<void> {
    this.state.orders = await this.use.offlineOrders.getOfflineOrders()
  }
}
