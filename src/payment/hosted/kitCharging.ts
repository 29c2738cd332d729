import type { Services } from '../../foundation/services'
import type { Charging } from '../purchase/charges'
import { isOrder, type Purchase } from '../purchase/purchase'
import { confirmPayment, type Taken } from './confirmPayment'
import { KIT_FAILED } from './kitOf'
import { mayPay } from './mayPay'
import { forgetPayment, leaveOpen, notePayment } from './notePayment'
import { paymentLog, type PaymentLog } from './paymentLog'
import { release } from './showPage'
import { saveTransaction } from './transaction'

/** A provider whose plugin takes the money, after which the app places the order. */
interface KitProvider {
  /** Name in the log. */
  name: string
  /** Folder of the provider's paths at the backend. */
  folder: string
  /** Words for people when the backend doesn't take a payment. */
  notSaved: string
  /** Prepares the plugin. Null: it can't be opened, and people know why. */
  prepare(use: Services, what: Purchase, log: PaymentLog): Promise<PreparedKit | null>
}

interface PreparedKit {
  request: object
  /** Amount as the transaction has it. */
  amount: number
  /** Reference of the payment, where it is known before. */
  reference?: string
  /** Rejects when the plugin fails. */
  open(): Promise<KitAnswer>
}

export interface KitAnswer {
  response: unknown
  /** Status in the provider's words. Empty: it has said nothing that could be kept. */
  status: string
  /** Reference of the payment, where it is known only now. */
  reference?: string
  /** Proof for the backend that it is paid. Null: nobody has paid. */
  proof: object | null
  /** True: it may be paid all the same. */
  mayBePaid?: boolean
  /** Words for people when nobody has paid; empty: they have closed the plugin themselves. */
  words?: string
}

/** Milliseconds that a plugin may say nothing until people can pay by other means. */
const PATIENCE = 300_000

export function kitCharging(provider: KitProvider): Charging {
  const { folder, name, notSaved } = provider
  const logOf = (use: Services, { buys }: Purchase) =>
    paymentLog(use, name, isOrder(buys) ? buys.payer.kind : 'credit')
  const confirm = (use: Services, what: Purchase, taken: Taken, fail = (_words: string) => {}) =>
    confirmPayment(use, folder, what, taken, logOf(use, what), (failed) =>
      fail(failed === 'save' ? notSaved : KIT_FAILED),
    )

  return {
    takesMoneyFirst: true,
    charge: (use) => async (what) => {
      const log = logOf(use, what)
      const tell = (words: string) => void use.notices.alert(use.texts.lookUp(words), use.texts.t('ERROR'))
      log('initialize{}')
      const prepared = mayPay(use, what) ? await provider.prepare(use, what, log) : null
      if (!prepared || what.life.ended) return 'refused'
      // Many pay in their bank's app, and the phone may kill this one meanwhile.
      await notePayment(use, what)
      const isSameCustomer = use.session.watch()
      const silence = setTimeout(() => release(use, what), PATIENCE)
      const answer = await prepared.open().catch((reason: unknown) => {
        log('error callback', true)
        return failedBy(reason)
      })
      const {
        mayBePaid,
        proof,
        reference = prepared.reference,
        response,
        status,
        words = KIT_FAILED,
      } = answer
      clearTimeout(silence)
      // Somebody else has signed in. The payment stays noted for the customer who made it.
      if (!isSameCustomer()) return 'unknown'
      const transaction = {
        transactionJson: { paymentRequest: prepared.request, paymentResponse: response },
        transactionId: reference,
        amount: prepared.amount,
        status,
      }
      if (proof && reference) {
        const taken = { transaction, proof }
        await notePayment(use, what, { reference, taken })
        return confirm(use, what, taken, isOrder(what.buys) ? tell : undefined)
      }
      if (status) void saveTransaction(use, folder, what, transaction)
      if (mayBePaid) return leaveOpen(use, what)
      if (words) tell(words)
      return forgetPayment(use, what)
    },
    takeUp: async (use, what, { taken }) => (taken ? confirm(use, what, taken) : 'unknown'),
  }
}

const failedBy = (reason: unknown): KitAnswer => ({
  response: reason instanceof Error ? reason.message : reason,
  status: 'error',
  proof: null,
})
