import { isRefusal, NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { TAKEN_OUTSIDE } from '../orders/takenPayment'
import type { Charged } from '../orderPayer'
import { amountText } from '../purchase/amounts'
import type { Charging } from '../purchase/charges'
import { isOrder, type Purchase } from '../purchase/purchase'
import { askInFrame } from './askInFrame'
import type { FrameEnd, OpenedFrame } from './framePlan'
import { isPhoneWallet, payByPhoneWallet } from './payByPhoneWallet'
import { preAuthorise, type HpcPaymentReply } from './preAuthorise'
import { bankAsksAt, CARD_FAILED, savedCardFrame } from './savedCardFrame'

/**
 * A saved card is charged by its id where banks ask nothing, and for an event that is paid once it is over. Elsewhere it
 * pays in the provider's frame, which reserves the money at once.
 */
export const freedompay: Charging = {
  paysBeforeGiftCard: isPhoneWallet,
  charge: (use) => async (what) => {
    const { buys, method, store } = what
    if (isPhoneWallet(method)) return (await payByPhoneWallet(use, what)) ?? 'refused'
    const isPaidLater = isOrder(buys) && buys.isPaidLater
    if (!bankAsksAt(store) || isPaidLater) return { method, token: method }
    return (await payInFrame(use, what)) ?? 'refused'
  },
}

function payInFrame(use: Services, what: Purchase): Promise<Charged | null> {
  const { amount, buys, life, method, store } = what
  const name = isOrder(buys) ? buys.payer.store.name : use.texts.t('CREDIT')
  const sale = { amount, amountText: amountText(use, what), cardId: method, name, store }
  return askInFrame(use, life, {
    ...savedCardFrame(use, sale, 'some'),
    send: (keys, opened) => (isOrder(buys) ? reserve : buy)(use, what, keys, opened),
  })
}

/** Reserves the money, which the order then takes. */
async function reserve(
  use: Services,
  { buys, method, store }: Purchase,
  keys: readonly string[],
  opened: OpenedFrame,
): Promise<FrameEnd<Charged>> {
  if (!isOrder(buys)) throw new Error('Only orders reserve money')
  const sale = { cartData: buys.cart, cardId: method, storeId: store?.id }
  try {
    const end = await preAuthorise(use, sale, keys, opened)
    const isDone = end !== 'ask' && 'done' in end
    return isDone ? { done: { method, token: TAKEN_OUTSIDE, chargeId: end.done } } : end
  } catch (refusal) {
    if (isRefusal(refusal)) return { refusal: CARD_FAILED, stays: buys.payer.kind !== 'scan' }
    // Another try could reserve the money twice, so people are told.
    return { refusal: 'YOUR_CARD_MAY_HAVE_BEEN_CHARGED___', title: use.texts.t('NO_ANSWER_YET') }
  }
}

/** Takes the money at once, so it is noted before: the app may be killed. */
async function buy(
  { accountBackend, topUps }: Services,
  what: Purchase,
  keys: readonly string[],
  { configuration: configData, sessionKey }: OpenedFrame,
): Promise<FrameEnd<Charged>> {
  const { amount: creditAmount, method, store } = what
  await topUps.note(what, 'buying')
  const payment = { configData, sessionKey, paymentKey: keys.at(-1) }
  const request = { ...payment, creditAmount, storeId: store?.id, cardId: method }
  const reply = await accountBackend.post<HpcPaymentReply>('/freedompay/buyCreditWith3DS', request)
  if (!reply || (!reply.success && !isRefusal(reply))) throw new NoAnswer()
  if (reply.success && !reply.requiresAction) return { done: { method, token: null } }
  await topUps.forget(what)
  return reply.success ? 'ask' : { refusal: reply.message || 'THERE_WAS_AN_ERROR_USING_YOUR_CARD_FOR_CREDIT' }
}
