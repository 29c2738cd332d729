import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { FrameEnd, OpenedFrame } from './framePlan'
import { CARD_FAILED } from './savedCardFrame'

export interface HpcPaymentReply {
  success?: boolean
  /** True: the bank has a question first. */
  requiresAction?: boolean
  transactionId?: string
  message?: string
}

/** Has the bank of a saved card reserve money for a cart. The result is the id of the reservation. */
export async function preAuthorise(
  { accountBackend }: Services,
  sale: { cartData: object; cardId: string; storeId?: number },
  keys: readonly string[],
  { configuration: configData, sessionKey }: OpenedFrame,
): Promise<FrameEnd<string>> {
  const request = { configData, sessionKey, paymentKey: keys.at(-1), ...sale }
  const reply = await accountBackend.post<HpcPaymentReply>('/freedompay/preAuthFor3DS', request)
  if (!reply) throw new NoAnswer()
  const { message, requiresAction, success, transactionId } = reply
  if (success && requiresAction) return 'ask'
  // An order without a reservation would be free.
  return success && transactionId ? { done: transactionId } : { refusal: message || CARD_FAILED }
}
