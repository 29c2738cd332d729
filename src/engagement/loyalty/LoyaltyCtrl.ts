import { shallowReactive } from 'vue'
import type { LoyaltyCard } from '../../customer/loyaltyCards'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { NoOrder } from '../../orders/latest/LatestOrderService'
import type { Trade } from '../../orders/records/trade'
import { cardsHere } from './cardsHere'
import { historyLines } from './historyLines'

const PAGE = 5

/** The customer's loyalty cards, and the orders that have earned the points. */
export class LoyaltyCtrl {
  /** `orders`: null until the first have come. */
  readonly history = shallowReactive({
    orders: null as readonly Trade[] | null,
    moreOrders: false,
    trouble: null as TextKey | null,
  })
  readonly loading = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.loyalty'>,
  ) {
    const { actions, customer, platform } = use
    actions.record('access page', { page: 'Loyalty' })
    screen.onBack(() => this.back())
    const load = () => {
      customer.retrieve().catch(() => {})
      if (!this.history.orders) void this.loadOrders()
    }
    screen.life.onEnd(platform.network.onChange((online) => online && load()))
    load()
  }

  /** The known points show at once, and follow the backend's answer. */
  get cards(): LoyaltyCard[] {
    return cardsHere(this.use)
  }

  /** Loads the next page of orders. */
  async loadOrders(): Promise<void> {
    const { latestOrder, platform } = this.use
    await this.loading.run(async () => {
      this.history.trouble = null
      const before = this.history.orders ?? []
      try {
        const page = await latestOrder.getLoyaltyOrders(before.length).catch(noneLeft)
        // An order placed meanwhile moves the others to later pages, so that one may come twice.
        const added = page.filter(({ id }) => !before.some((order) => order.id === id))
        if (this.screen.life.ended) return
        Object.assign(this.history, { orders: [...before, ...added], moreOrders: page.length === PAGE })
      } catch (refusal) {
        this.history.trouble = reasonOf(refusal, platform)
      }
    })
  }

  linesOf(trade: Trade): string[] {
    const { customer, texts } = this.use
    const schemes = customer.load()?.concurrentLoyaltyCustomers ?? []
    return historyLines(trade, schemes, (key, values) => texts.message(key, values))
  }

  clickOnOrder({ id }: Trade): void {
    void this.use.navigation.go('app.latest-order', { orderId: id })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }
}

function noneLeft(refusal: unknown): Trade[] {
  if (refusal instanceof NoOrder) return []
  throw refusal
}
