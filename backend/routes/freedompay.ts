import type { Context } from 'hono'
import { body, signedIn, type Env, type Family } from '../family'
import { pagesOf } from '../page'
import { giftCardDiscount } from '../pricing/giftCards'
import type { Account } from '../site/accounts'
import type { FrameRequest } from '../site/CardHost'

/** Fields of all these requests. Any may be missing: they come from outside. */
interface Sent {
  cardId: string | number
  creditAmount: number
  giftCardAmount: number
  paymentKey: string
  paymentKeyBalanceInquiry: string
  paymentKeyPartialAuth: string
  storeId: number
}

const BRANDS = { '3': 'amex', '4': 'visa', '5': 'mastercard', '6': 'discover' } as const

export const nameOfCard = ({ cards }: Account, cardId: unknown): string => {
  const card = cards.freedompay?.find(({ id }) => String(id) === String(cardId))
  return card && !('card' in card) ? `${card.brand} ${card.last4}` : 'card'
}

/**
 * Freedompay's part at the backend: it turns into money what somebody has typed into a frame, which only the provider
 * can read.
 */
const freedompay: Family = (app, site) => {
  const { cardHost, statement, stores } = site
  const storeOf = (storeId?: number) => stores.find(({ id }) => id === storeId)

  app.post('/freedompay/fetchFreedompayCredentials', async (c) => {
    signedIn(c)
    const { storeId } = await body<Sent>(c)
    return c.json({
      success: true,
      freedompayCredentials: {
        freedompayApiLink: `${pagesOf(c, 'cards')}/`,
        freedompayGooglePayMerchantId: storeId === 92 ? '' : 'BCR2DN4TQ',
        freedompayPreAuthAmount: '1.00',
      },
    })
  })

  const open = async (c: Context<Env>) => {
    signedIn(c)
    return c.json(cardHost.open(await body<FrameRequest>(c), pagesOf(c, 'cards')))
  }
  app.post('/freedompay/loadIFrameContent', open)
  app.post('/freedompay/loadIFrameContentFor3DSCheckout', open)

  /** Reserves money, which the order then takes. */
  app.post('/freedompay/preAuthFor3DS', async (c) => {
    const [sent, account] = [await body<Sent>(c), signedIn(c)]
    const taken = cardHost.take(sent.paymentKey)
    if (!('card' in taken)) return c.json({ success: 'requiresAction' in taken, ...taken })
    return c.json({ success: true, transactionId: statement.reserve(nameOfCard(account, sent.cardId)) })
  })
  app.post('/freedompay/buyCreditWith3DS', async (c) => {
    const [sent, account] = [await body<Sent>(c), signedIn(c)]
    const taken = cardHost.take(sent.paymentKey)
    if (!('card' in taken)) return c.json({ success: 'requiresAction' in taken, ...taken })
    const { currency = 'gbp' } = storeOf(sent.storeId) ?? {}
    const id = statement.reserve(nameOfCard(account, sent.cardId))
    statement.take(account, id, { amount: sent.creditAmount ?? 0, currency, what: 'Credit' })
    return c.json({ success: true })
  })
  app.post('/freedompay/saveCardDetails', async (c) => {
    const [{ paymentKey }, { cards }] = [await body<Sent>(c), signedIn(c)]
    const taken = cardHost.take(paymentKey)
    if (!('card' in taken)) return c.json({ success: 'requiresAction' in taken, ...taken })
    const { expiry, number, postcode } = taken.card
    const id = 300 + (cards.freedompay?.length ?? 0) + 1
    const brand = BRANDS[number[0] as keyof typeof BRANDS] ?? 'unknown'
    const card = { id, brand, last4: number.replace(/\D/g, '').slice(-4), postcode, funding: 'credit' }
    cards.freedompay = [...(cards.freedompay ?? []), { ...card, endDate: expiry.replace(/\D/g, '') }]
    return c.json({ success: true })
  })

  app.post('/freedompay/retrieveGiftCardBalanceForEcom', async (c) => {
    signedIn(c)
    const taken = cardHost.take((await body<Sent>(c)).paymentKeyBalanceInquiry)
    return 'card' in taken
      ? c.json({ success: true, balance: cardHost.balanceOf(taken.card.number) })
      : c.json({ success: false, message: 'message' in taken ? taken.message : '' })
  })
  /** Takes money from a gift card. It stays taken, whatever becomes of the order. */
  app.post('/freedompay/redeemGiftCard', async (c) => {
    const account = signedIn(c)
    const { giftCardAmount = 0, paymentKeyPartialAuth, storeId } = await body<Sent>(c)
    const [taken, store] = [cardHost.take(paymentKeyPartialAuth), storeOf(storeId)]
    if (!store || !('card' in taken)) return c.json({ success: false })
    const { number } = taken.card
    const amount = giftCardAmount - giftCardDiscount(store, giftCardAmount)
    if (!cardHost.payByGiftCard(number, amount)) return c.json({ success: false })
    const transactionId = statement.reserve(`gift card ${number.slice(-4)}`)
    site.redeemedGiftCards.set(transactionId, giftCardAmount)
    statement.take(account, transactionId, { amount, currency: store.currency ?? 'gbp', what: store.name })
    return c.json({ success: true, transactionId })
  })
}

export default freedompay
