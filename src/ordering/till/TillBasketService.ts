import type { Services } from '../../foundation/services'
import { OWN_COUNTER } from '../../catalogue/records/store'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { aNumber, aText, each, recordOf } from '../../foundation/values/reader'
import { getDateString } from '../../foundation/values/time'
import { receivedLines, type CartLine } from '../cart/cartLine'
import { noWishes } from '../cart/wishes'

/** The basket that a till hands over. Amounts are in the lowest unit. */
export interface EposTradeCart {
  cartJson: readonly CartLine[]
  storeId: number
  useCutlery?: boolean
  couponCode?: string
  donationAmount?: number
  tippingAmount?: number
  /** The kind of till. */
  sourceId: number
}

/** The basket as the backend sends it, with its lines as JSON text. */
type ReceivedTillBasket = Partial<Omit<EposTradeCart, 'cartJson'>> & { cartJson?: string | null }

const basketReader = recordOf<ReceivedTillBasket>({
  ...each(aText, 'cartJson?', 'couponCode?'),
  ...each(aNumber, 'storeId?', 'donationAmount?', 'tippingAmount?', 'sourceId?'),
})

const PAUSE = 1_000

/** Takes a till's basket into the cart and leads to the checkout. */
export class TillBasketService {
  /** The basket that is being fetched: the till's answer may arrive by two ways at once. */
  private fetching = ''

  constructor(private readonly use: Services) {}

  listen(): void {
    this.use.events.on('tillBasket', ({ qrCode }) => void this.open(qrCode).catch(() => {}))
  }

  /** The basket behind the code of a till. */
  async retrieveEposTradeCart(qrCode: string): Promise<EposTradeCart> {
    const path = '/trade/retrieveEposTradeCart'
    const reply = await this.use.accountBackend.post(path, { qrCode }, basketReader)
    const cartJson = receivedLines(JSON.parse(reply.cartJson || '[]') as Partial<CartLine>[])
    if (!cartJson) throw new Error('The till’s basket can’t be read')
    return { storeId: 0, sourceId: 1, ...reply, cartJson }
  }

  async open(qrCode: string): Promise<void> {
    const { actions, navigation, notices, session, stores, texts } = this.use
    const reason = this.reasonToIgnore(qrCode)
    if (reason) {
      actions.record('processEposCode qrCode ignored', { reason })
      return
    }
    this.fetching = qrCode
    const basket = await this.retrieveEposTradeCart(qrCode).finally(() => (this.fetching = ''))
    if (!basket.cartJson.length) return
    if (!stores.getStore(basket.storeId)) {
      notices.toast(texts.t('SCANNED_CODE_STORE_NOT_RECOGNISED'))
      return
    }
    const checkout = this.fillCart(qrCode, basket)
    const sameCustomer = session.watch()
    setTimeout(() => {
      if (sameCustomer()) void navigation.go('app.store-checkout', checkout)
    }, PAUSE)
  }

  /** Opens the checkout for somebody who has scanned the basket at a store that they know. */
  async takeOver(qrCode: string, basket: EposTradeCart): Promise<void> {
    this.use.chosenPlace.choose(OWN_COUNTER)
    await this.use.navigation.go('app.store-checkout', this.fillCart(qrCode, basket))
  }

  /** Answers with what the checkout needs. */
  private fillCart(eposQRCode: string, basket: EposTradeCart) {
    const { cartJson: lines, storeId } = basket
    this.use.orderType.setOrderType(ORDER_TYPE.orderAhead)
    const wishes = {
      ...noWishes(),
      cutlery: basket.useCutlery ?? false,
      tip: basket.tippingAmount ?? 0,
      donation: basket.donationAmount ?? 0,
      day: getDateString(new Date()),
    }
    this.use.cart.fillCart({ storeId, lines, wishes, eposQRCode, eposTradeObject: basket })
    return { storeId, couponText: basket.couponCode ?? '' }
  }

  private reasonToIgnore(qrCode: string): string | null {
    const { cart, navigation } = this.use
    if (navigation.current?.name === 'app.store-checkout') return 'already at checkout'
    return [cart.state.eposQRCode, this.fetching].includes(qrCode) ? 'already matched EPOS code' : null
  }
}
