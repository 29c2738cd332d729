import type { Services } from '../../foundation/services'
import type { Charged } from '../orderPayer'
import type { Purchase } from '../purchase/purchase'
import type { PaymentLog } from './paymentLog'
import { paidOutside, saveTransaction, toldBy, type Transaction } from './transaction'
import { untilTold } from './untilTold'

/** A payment that the provider has reported to the phone alone. */
export interface Taken {
  transaction: Transaction
  /** Proof by which the backend verifies the payment, where it has to. */
  proof?: object
}

/**
 * Reports a payment to the backend, which has to know of it before anything is bought with it. `tell` runs when the
 * backend refuses.
 */
export async function confirmPayment(
  use: Services,
  folder: string,
  what: Purchase,
  { proof, transaction }: Taken,
  log: PaymentLog,
  tell: (failed: 'save' | 'verify') => void,
): Promise<Charged | 'stuck'> {
  const isSaved = await untilTold(use, () => saveTransaction(use, folder, what, transaction))
  if (isSaved !== null) log(isSaved ? 'saveTransaction' : 'saveTransaction error', !isSaved)
  if (!isSaved) {
    if (isSaved === false) tell('save')
    return 'stuck'
  }
  const isVerified = !proof || (await untilTold(use, () => verify(use, folder, proof)))
  if (proof && isVerified !== null) log('verifyTransaction', !isVerified)
  if (isVerified === false) tell('verify')
  return isVerified ? paidOutside(what, transaction.transactionId) : 'stuck'
}

const verify = ({ accountBackend }: Services, folder: string, proof: object): Promise<boolean | null> =>
  toldBy(
    accountBackend.post<{ isVerified?: boolean }>(`/${folder}/verifyTransaction`, proof),
    (reply) => reply?.isVerified === true,
  )
