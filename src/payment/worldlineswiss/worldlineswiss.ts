/*
 * Charges a purchase either on a saved card or on a hosted page for a phone wallet. The method's
 * id decides: a wallet gets a link to a page, whose token later fetches the result, while any
 * other id is charged at once and comes back with its transaction. Both ways build that
 * transaction by the same function.
 */
import type { Services } from '../../foundation/services'
import type { Charging } from '../purchase/charges'
import { isOrder, type Purchase } from '../purchase/purchase'
import { askProvider, chargeCard, sumToPay } from '../hosted/askProvider'
import type { Prepared } from '../hosted/hostedProvider'
import { hostedCharging } from '../hosted/hostedCharging'
import { toldBy, type Transaction } from '../hosted/transaction'
import { worldlineswissUpdates } from './worldlineswissUpdates'

interface Link {
  success: boolean
  token: string
  requestId: string
  redirectUrl: string
}

interface Paid {
  success: boolean
  id: string
  status: string
  requestId: string
  transactionJson: unknown
}

/**
 * An id that is missing here is treated as that of a saved card.
 */
const wallets: Partial<Record<string, string>> = { applePay: 'APPLEPAY', googlePay: 'GOOGLEPAY' }

/**
 * Gives a falsy value unless success, id and status are all filled: { success: true, status:
 * 'CAPTURED' } is no transaction. The amount is taken from the purchase and not from the reply.
 */
const transactionOf = (
  { id, status, success, transactionJson }: Partial<Paid>,
  { amount }: Purchase,
): Transaction | false | undefined | '' =>
  success &&
  id &&
  status && { transactionJson: { paymentResponse: transactionJson }, transactionId: id, amount, status }

/** The sum to pay, and for an order also where. */
const requestFor = ({ buildings }: Services, what: Purchase) => ({
  ...sumToPay(what),
  ...(isOrder(what.buys) && { storeId: what.store?.id, buildingId: buildings.getBuildingId() }),
})

const page = hostedCharging({
  name: 'Worldlineswiss',
  folder: 'worldlineswiss',
  result: worldlineswissUpdates,
  prepare(use, what) {
    const { [what.method]: walletName } = wallets
    if (!walletName)
      return chargeCard<Paid, Prepared>(
        use,
        what,
        '/worldlineswiss/authorizeTransaction',
        { ...requestFor(use, what), paymentMethodId: what.method },
        (reply) => {
          const transaction = transactionOf(reply, what)
          // A transaction alone isn't enough: without a requestId the charge would have no
          // reference, so the reply counts as unusable.
          return reply.requestId && transaction && { reference: reply.requestId, taken: { transaction } }
        },
        'ERROR_WHILE_AUTHORISING_TRANSACTION',
      )
    return askProvider<Link, Prepared>(
      use,
      '/worldlineswiss/generateHostedCheckoutPageLink',
      { ...requestFor(use, what), walletName },
      ({ redirectUrl, requestId, success, token }) =>
        success && token && requestId && redirectUrl && { reference: requestId, token, page: redirectUrl },
      'ERROR_WHILE_GENERATING_HOSTED_CHECKOUT_PAGE',
    )
  },
  // A null reply is read as an empty one, and undefined or an empty string becomes false.
  fetchPaid: ({ accountBackend }, what, { token }) =>
    toldBy(
      accountBackend.post<Partial<Paid>>('/worldlineswiss/generateHostedCheckoutPageResult', { token }),
      (reply) => transactionOf(reply ?? {}, what) || false,
    ),
})

/** The app itself sends the order once it is paid. */
export const worldlineswiss: Charging = { ...page, order: undefined }
