/*
 * Takes payments through the Razorpay plugin, in the form that `kitCharging` expects. `prepare`
 * finds the plugin, fetches credentials for the sum and builds the request. The `open` it returns
 * hands over that same request and turns the plugin's event into an answer. Without a plugin or
 * credentials it gives null, and there is nothing to open.
 */
import { razorpayDisplays } from '../../foundation/settings/clients/razorpay'
import { askProvider, sumToPay } from '../hosted/askProvider'
import { kitCharging, type KitAnswer } from '../hosted/kitCharging'
import { kitOf } from '../hosted/kitOf'
import { currencyOf, type Purchase } from '../purchase/purchase'

interface Credentials {
  /** Key of the merchant. It goes to the plugin alone. */
  key: string
  orderId: string
}

/**
 * The amount as the plugin counts it, in the currency's lowest unit. The app holds whole rupees, unlike other money.
 */
export const kitAmount = (what: Pick<Purchase, 'amount' | 'store'>): number =>
  what.amount * (currencyOf(what) === 'inr' ? 100 : 1)

export const razorpay = kitCharging({
  name: 'Razorpay',
  folder: 'razorpay',
  notSaved: 'SOMETHING_WENT_WRONG_WHILE_PAYMENT',
  async prepare(use, what, log) {
    const { build, edition } = use
    const storeId = what.store?.id
    const kit = kitOf(use, 'razorpay', log)
    if (!kit) return null
    // An answer counts only if it has both the key and the order id, as the request below needs
    // the two.
    const credentials = await askProvider<Credentials, Credentials>(
      use,
      '/razorpay/fetchRazorpayCredentials',
      { ...sumToPay(what), storeId },
      ({ key, orderId }) => key && orderId && { key, orderId },
      {
        unusable: 'SOMETHING_WENT_WRONG_PLEASE_CONTACT_SUPPORT',
        failed: 'PROCESSING_PAYMENT_FAILED_PLEASE_CONTACT_SUPPORT',
      },
    )
    log('credentials fetched', !credentials)
    if (!credentials) return null
    const request = {
      description: 'cart checkout',
      order_id: credentials.orderId,
      currency: currencyOf(what).toUpperCase(),
      key: credentials.key,
      remember_customer: true,
      amount: kitAmount(what),
      name: edition.state.partnerName,
      theme: { color: edition.state.primaryHex || '#FFFFFF' },
      config: razorpayDisplays[build.settings.applicationId] ?? {},
    }
    log('payment Request')
    // This is the app's own count, not the plugin's: for 250 rupees the request holds 250 × 100 =
    // 25000, and this stays 250.
    return {
      request,
      amount: what.amount,
      async open(): Promise<KitAnswer> {
        const { data, event } = await kit.open(request)
        log(event)
        const reference = data.razorpay_payment_id
        const isPaid = event === 'payment.success'
        const { razorpay_order_id: orderId, razorpay_signature: signature } = data
        // Only `payment.success` gives a proof. After any other event it is null, though a payment
        // id that came along is still passed on as `reference`.
        const proof = isPaid ? { orderId, paymentId: reference, signature, storeId } : null
        return { response: data, status: event, reference, proof, words: isPaid ? undefined : '' }
      },
    }
  },
})
