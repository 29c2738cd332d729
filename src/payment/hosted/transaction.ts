import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { TAKEN_OUTSIDE } from '../orders/takenPayment'
import type { Charged } from '../orderPayer'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'

export interface Transaction {
  /** The provider's answer, and the question to it. */
  transactionJson: { paymentResponse?: unknown; paymentRequest?: unknown }
  transactionId?: string
  pspReference?: string
  amount: number
  /** Status in the provider's words. */
  status: string
}

/** Reports a payment to the backend: nothing is bought for it before. Null: there was no answer. */
export async function saveTransaction(
  { accountBackend }: Services,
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

/** What an answer tells, such as whether it says yes. False: it is a refusal. Null: nobody has answered. */
export async function toldBy<Reply, Told>(
  answer: Promise<Reply>,
  read: (reply: Reply) => Told,
): Promise<Told | false | null> {
  try {
    return read(await answer)
  } catch (refusal) {
    return refusal instanceof NoAnswer ? null : false
  }
}

/** The charge of a provider that has the money already: an order names it, and credit is bought with it. */
export const paidOutside = ({ buys, method }: Purchase, reference = ''): Charged =>
  isOrder(buys)
    ? { method, token: TAKEN_OUTSIDE, chargeId: reference }
    : { method, token: reference, isTaken: true }
