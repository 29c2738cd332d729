import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { TAKEN_OUTSIDE } from '../orders/takenPayment'
import type { Charged } from '../payingHost'
import { amountText } from '../purchase/amounts'
import type { Charging } from '../purchase/charges'
import { isOrder, type Purchase } from '../purchase/purchase'
import { askInFrame } from './askInFrame'
import type { FrameEnd, OpenedFrame } from './CardFrame'
import { isPhoneWallet, payByWallet } from './payByWallet'
import { bankAsksAt, FAILURE, savedCardFrame } from './savedCardFrame'

/** Where banks ask nothing, a saved card is charged by its id. Elsewhere it pays in the provider's frame. */
export const freedompay: Charging = {
  paysBeforeGiftCard: isPhoneWallet,
  charge: (use) => async (what) => {
    const { method, store } = what
    if (isPhoneWallet(method)) return payByWallet(use, what)
    return bankAsksAt(store) ? payInFrame(use, what) : { method, token: method }
  },
}

function payInFrame(use: Services, what: Purchase): Promise<Charged | null> {
  const { amount, buys, life, method, store } = what
  const name = isOrder(buys) ? buys.host.store.name : use.texts.t('CREDIT')
  const sale = { amount, amountText: amountText(use, what), cardId: method, name, store }
  return askInFrame(use, life, {
    ...savedCardFrame(use, sale, 'some'),
    send: (keys, opened) => (isOrder(buys) ? reserve : buy)(use, what, keys.at(-1)!, opened),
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
  const { message, requiresAction, success, transactionId: chargeId } = reply
  if (success && requiresAction) return 'ask'
  // An order without it would be free.
  return success && chargeId
    ? { done: { method, token: TAKEN_OUTSIDE, chargeId } }
    : { refusal: message || FAILURE }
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
