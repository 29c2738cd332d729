import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { FREEDOMPAY_3DS_EXEMPTED_COUNTRIES } from '../../foundation/settings/payment'
import { billedIn, britain } from '../billing/billingCountries'
import { cleanBilling, type BillingDetails } from '../billing/billingDetails'
import { TAKEN_OUTSIDE } from '../orders/takenPayment'
import type { Charged } from '../payingHost'
import { amountText } from '../purchase/amounts'
import type { Charging } from '../purchase/charges'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'
import { askInFrame } from './askInFrame'
import type { FrameEnd, OpenedFrame } from './CardFrame'
import { getFreedompayIframeConfigurationCardCheckout } from './frameConfigurations'
import { filledIn } from './frameFields'
import { isPhoneWallet, payByWallet } from './payByWallet'

/** Where banks ask nothing, a saved card is charged by its id. Elsewhere it pays in the provider's frame. */
export const freedompay: Charging = {
  paysBeforeGiftCard: isPhoneWallet,
  charge: (use) => async (what) => {
    const { method, store } = what
    if (isPhoneWallet(method)) return payByWallet(use, what)
    const country = (store?.country || 'GB').toUpperCase()
    return FREEDOMPAY_3DS_EXEMPTED_COUNTRIES.includes(country)
      ? { method, token: method }
      : payInFrame(use, what)
  },
}

const FAILURE = 'There was an error using your card for this payment'

function payInFrame(use: Services, what: Purchase): Promise<Charged | null> {
  const { currency, texts } = use
  const { amount, buys, life, method, store } = what
  const name = isOrder(buys) ? buys.host.store.name : texts.t('CREDIT')
  return askInFrame(use, life, {
    title: texts.t('YOUR_BANK_ASKS_YOU_TO_CONFIRM'),
    words: texts.t('_MONEY__FOR__NAME____', { money: currency.format(amount, currencyOf(what)), name }),
    storeId: store?.id ?? null,
    path: 'loadIFrameContentFor3DSCheckout',
    configure: async () => ({
      ...filledIn(
        getFreedompayIframeConfigurationCardCheckout(),
        amountText(use, what),
        await payerOf(use, what),
      ),
      ...(store && { storeId: store.id }),
      cardId: method,
    }),
    failure: FAILURE,
    keys: 1,
    asksAgain: true,
    send: (keys, opened) => (isOrder(buys) ? reserve : buy)(use, what, keys.at(-1)!, opened),
  })
}

/** Nobody is asked where their saved card is billed. */
async function payerOf(use: Services, { store }: Purchase): Promise<BillingDetails> {
  const { email = '', firstName = '', lastName = '', phone = '' } = use.customer.load() ?? {}
  const home = { ...britain, currency: store?.currency || britain.currency }
  const countries = await use.freedompay.retrieveCountryInformation().catch(() => null)
  return cleanBilling({
    ...(countries ? billedIn(countries, store?.country || 'US', home) : home),
    firstName,
    lastName,
    email,
    mobileNumber: phone,
    address1: '',
    address2: '',
    town: '',
    postcode: '',
  })
}

interface HpcPaymentReply {
  success?: boolean
  /** The bank has a question first. */
  requiresAction?: boolean
  transactionId?: string
  message?: string
}

/** The order takes what is reserved here. Without an answer nothing is lost: people may try again. */
async function reserve(
  { accountBackend }: Services,
  { buys, method, store }: Purchase,
  paymentKey: string,
  { configuration: configData, sessionKey }: OpenedFrame,
): Promise<FrameEnd<Charged>> {
  if (!isOrder(buys)) throw new Error('Only orders reserve money')
  const { cart: cartData, host } = buys
  const request = { configData, sessionKey, paymentKey, cartData, storeId: store?.id, cardId: method }
  const reply = await accountBackend
    .post<HpcPaymentReply>('/freedompay/preAuthFor3DS', request)
    .catch(() => null)
  if (!reply) return { refusal: FAILURE, stays: host.word !== 'scan' }
  if (!reply.success) return { refusal: reply.message || FAILURE }
  return reply.requiresAction
    ? 'ask'
    : { done: { method, token: TAKEN_OUTSIDE, chargeId: reply.transactionId } }
}

/** Takes the money at once, so it is noted before: the app may be killed. */
async function buy(
  { accountBackend, topUps }: Services,
  what: Purchase,
  paymentKey: string,
  { configuration: configData, sessionKey }: OpenedFrame,
): Promise<FrameEnd<Charged>> {
  const { amount: creditAmount, method, store } = what
  await topUps.note(what, 'buying')
  const request = { configData, sessionKey, paymentKey, creditAmount, storeId: store?.id, cardId: method }
  const reply = await accountBackend.post<HpcPaymentReply>('/freedompay/buyCreditWith3DS', request)
  if (!reply) throw new NoAnswer()
  if (reply.success && !reply.requiresAction) return { done: { method, token: null } }
  await topUps.forget(what)
  return reply.success
    ? 'ask'
    : { refusal: reply.message || 'There was an error using your card for credit payment' }
}
