import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { TAKEN_OUTSIDE } from '../orders/takenPayment'
import type { Charged } from '../orderPayer'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'

export interface Transaction {
  /** What the provider has told, and what it was asked. */
  transactionJson: { paymentResponse?: unknown; paymentRequest?: unknown }
  transactionId?: string
  pspReference?: string
  amount: number
  /** In the provider's words. */
  status: string
}

/** Lets the backend know of a payment: nothing is bought for it before. Null: there was no answer. */
export async function saveTransaction(
  { accountBackend }: Pick<Services, 'accountBackend'>,
  folder: string,
  what: Pick<Purchase, 'store'>,
  transaction: Transaction,
): Promise<boolean | null> {
  const saving = accountBackend.post<{ success?: boolean }>(`/${folder}/saveTransaction`, {
    ...transaction,
    storeId: String(what.store?.id ?? ''),
    currency: currencyOf(what).toUpperCase(),
  })
  return toldBy(saving, (reply) => reply?.success === true)
}

/** What an answer says; null: there was none. A refusal is a no. */
export async function toldBy<Reply>(
  answer: Promise<Reply>,
  isYes: (reply: Reply) => boolean,
): Promise<boolean | null> {
  try {
    return isYes(await answer)
  } catch (refusal) {
    return refusal instanceof NoAnswer ? null : false
  }
}

/** An order is told where the money is; credit is bought with it. */
export const paidOutside = ({ buys, method }: Purchase, reference = ''): Charged =>
  isOrder(buys) ? { method, token: TAKEN_OUTSIDE, chargeId: reference } : { method, token: reference }
