/*
 * Describes an Adyen payment to `hostedCharging`. `prepare` finds the kit, fetches credentials and
 * returns the reference together with a function that opens the kit. The kit's closing word is
 * only sorted into under way, refused or unknown; `result` describes the backend's record that
 * tells of the payment.
 */
import type { Services } from '../../foundation/services'
import { askProvider } from '../hosted/askProvider'
import { hostedCharging } from '../hosted/hostedCharging'
import { KIT_FAILED, kitOf } from '../hosted/kitOf'
import type { KitEnd } from '../hosted/PaymentWait'
import { release } from '../hosted/showPage'
import { isOrder } from '../purchase/purchase'
import { adyenRequest, type AdyenCredentials } from './AdyenMethodsService'

/** The kit's words for ways to pay. All others are cards. */
const types: Partial<Record<string, string>> = {
  applePay: 'applepay',
  googlePay: 'googlepay',
  paypal: 'paypal',
}

/** Words for people when the kit ends a payment. Whoever has closed it hears nothing. */
const ends: Partial<Record<string, string>> = {
  Refused: 'PAYMENT_REFUSED',
  Error: KIT_FAILED,
  Cancelled: '',
}
/**
 * None of these proves a payment: the wait for the backend's record goes on.
 */
const underWay = ['Authorised', 'Pending', 'Received']

export const adyen = hostedCharging({
  name: 'Adyen',
  folder: 'adyen',
  result: {
    collection: 'adyenPayments',
    key: 'merchantReference',
    state: 'eventCode',
    ends: { AUTHORISATION: 'paid' },
    needs: 'pspReference',
    patience: 300_000,
  },
  async prepare(use, what, log) {
    const { buys, method } = what
    const kit = kitOf(use, 'adyen', log)
    if (!kit) return null
    const data = await askProvider<AdyenCredentials, AdyenCredentials['data']>(
      use,
      '/adyen/fetchAdyenCredentials',
      adyenRequest(what, !isOrder(buys)),
      ({ data: setUp, success }) => success && setUp?.reference && setUp,
      { unusable: 'INVALID_CREDENTIALS', failed: 'PROCESSING_PAYMENT_FAILED_PLEASE_CONTACT_SUPPORT' },
    )
    if (!data) {
      log('error fetching credentials')
      return null
    }
    // `applePay` gives `applepay`. `stored-1` isn't in the table, so it becomes `scheme` and its
    // id goes along; `newCard` becomes `scheme` without an id.
    const { [method]: type } = types
    const isNewCard = type || !method || method === 'newCard'
    const setUp = {
      ...data,
      type: type ?? 'scheme',
      ...(!isNewCard && { storedPaymentMethodId: method }),
    }
    return {
      reference: data.reference,
      kit: async () => {
        // Listens before the kit starts, so that a return from another app during the payment
        // reaches it, and stops once the kit has ended.
        const stop = use.events.on('paymentReturn', ({ address }) => kit.handleReturn(address))
        // Null marks a kit that broke off. People read the same words as for `Error`, but `Error`
        // ends as refused and null as unknown.
        const code = await kit.startPayment(setUp).catch(() => null)
        stop()
        log(code === null ? 'error startPayment' : 'success startPayment', false, { result: code })
        const end = hear(use, code ?? 'Error')
        if (code !== null) return end
        // The kit has broken off, and may have taken the money. Whoever pays again is asked first.
        release(use, what)
        return 'unknown'
      },
    }
  },
})

/** Tells people how a payment has ended. */
function hear({ notices, texts }: Services, code: string): KitEnd {
  if (underWay.includes(code)) return 'underWay'
  const { [code]: words } = ends
  if (words) void notices.alert(texts.lookUp(words), texts.t('ERROR'))
  // The empty text of `Cancelled` still counts as refused, only silently. A code that isn't in the
  // table is unknown, also without an alert.
  return words === undefined ? 'unknown' : 'refused'
}
