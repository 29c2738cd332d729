import type { Services } from '../foundation/services'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'

/** The basket that a till hands over. Amounts are in the lowest unit. */
export interface EposTradeCart<Line> {
  cartJson: Line[]
  storeId: number
  useCutlery?: boolean
  couponCode?: string
  donationAmount?: number
  tippingAmount?: number
}

/** What taking over a basket needs of the cart and the orders. */
interface Ordering<Line> {
  orders: { retrieveEposTradeCart(qrCode: string): Promise<Partial<EposTradeCart<Line>>> }
  cart: {
    getEposQRCode(): string
    clearCart(): void
    setStoreId(storeId: number): void
    addToCart(line: Line): void
    setEposQRCode(qrCode: string): void
    setEposTradeObject(basket: Partial<EposTradeCart<Line>>): void
    setFromReorderTradeId(tradeId: number): void
  }
}

type Uses<Line> = Pick<
  Services,
  'actions' | 'events' | 'navigation' | 'notices' | 'orderType' | 'session' | 'stores' | 'texts'
> &
  Ordering<Line>

const PAUSE = 1_000

/** Takes a till's basket into the cart and leads to the checkout. */
export class TillBasketService<Line> {
  /** The basket that is being fetched: the till's answer may arrive by two ways at once. */
  private fetching = ''

  constructor(private readonly use: Uses<Line>) {
    use.events.on('tillBasket', ({ qrCode }) => void this.open(qrCode).catch(() => {}))
  }

  async open(qrCode: string): Promise<void> {
    const { actions, notices, orders, stores, texts } = this.use
    const reason = this.reasonToIgnore(qrCode)
    if (reason) {
      actions.record('processEposCode qrCode ignored', { reason })
      return
    }
    this.fetching = qrCode
    const basket = await orders.retrieveEposTradeCart(qrCode).finally(() => (this.fetching = ''))
    if (!basket.cartJson?.length) return
    const store = stores.getStore(basket.storeId)
    if (store) this.takeOver(qrCode, basket, store.id)
    else notices.toast(texts.t('SCANNED_CODE_STORE_NOT_RECOGNISED'))
  }

  private takeOver(qrCode: string, basket: Partial<EposTradeCart<Line>>, storeId: number): void {
    const { cart, navigation, orderType, session } = this.use
    orderType.setOrderType(ORDER_TYPE.orderAhead)
    cart.clearCart()
    cart.setStoreId(storeId)
    for (const line of basket.cartJson ?? []) cart.addToCart(line)
    // Last, since adding lines resets them.
    cart.setEposQRCode(qrCode)
    cart.setEposTradeObject(basket)
    cart.setFromReorderTradeId(-1)

    const { useCutlery, couponCode, donationAmount, tippingAmount } = basket
    const checkout = {
      storeId,
      selectedDate: Date.now(),
      requireCutlery: useCutlery ?? false,
      couponText: couponCode ?? '',
      donationAmount: donationAmount ?? 0,
      tippingAmount: tippingAmount ?? 0,
      useAsapTime: true,
    }
    const sameCustomer = session.watch()
    setTimeout(() => {
      if (sameCustomer()) void navigation.go('app.store-checkout', checkout)
    }, PAUSE)
  }

  private reasonToIgnore(qrCode: string): string | null {
    const { cart, navigation } = this.use
    if (navigation.current?.name === 'app.store-checkout') return 'already at checkout'
    return [cart.getEposQRCode(), this.fetching].includes(qrCode) ? 'already matched EPOS code' : null
  }
}
