/*
 * Fetches credentials from the backend, hands them to Adyen's kit and splits what the kit lists:
 * stored cards go to `savedCards`, the other ways to pay into `state.others`. Until the kit's list
 * has been read, a failure leaves both as they were, so an earlier offer outlives a failed
 * refresh. `adyenRequest` is exported because the payment itself asks the same address with the
 * real purchase.
 */
import { shallowReactive } from 'vue'
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { aFlag, aText, each, listOf, recordOf } from '../../foundation/values/reader'
import type { AdyenMethods } from '../../platform/platform'
import type { SavedCard } from '../cards/savedCard'
import type { OrderPayer } from '../orderPayer'
import { currencyOf, type Purchase } from '../purchase/purchase'

export interface AdyenCredentials {
  success: boolean
  /** Data for the kit. The app reads the payment's reference alone. */
  data: { reference: string }
}

const FOR_WALLET = 1

/** The question to the backend for what the kit needs. */
export const adyenRequest = (what: Pick<Purchase, 'amount' | 'store'>, isForWallet: boolean) => ({
  amount: what.amount,
  currencyCode: currencyOf(what).toUpperCase(),
  countryCode: (what.store?.country ?? 'GB').toUpperCase(),
  storeId: what.store?.id,
  ...(isForWallet && { paymentType: FOR_WALLET }),
})

/** Ways to pay that Adyen's kit offers the customer. Its cards stand among the saved ones. */
export class AdyenMethodsService {
  /**
   * The list is replaced as a whole and not changed in place, since a shallow reactive object
   * notices only that.
   */
  readonly state = shallowReactive({ others: [] as readonly ('applePay' | 'googlePay' | 'paypal')[] })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => (this.state.others = []))
  }

  /**
   * Asks the kit for its ways to pay. False: it has given no list, which doesn't say that there are none. Never
   * rejects.
   */
  async list(store: Store | null, where: OrderPayer['kind'] | 'payment' = 'checkout'): Promise<boolean> {
    const { accountBackend, actions, platform, savedCards } = this.use
    const { adyen } = platform.paymentKits
    // Without the kit no request goes out.
    if (!adyen) return false
    const isForWallet = where === 'payment'
    // Nothing is being bought yet, so the question carries a fixed amount: 500 for the wallet, 100
    // elsewhere.
    const what = { amount: isForWallet ? 500 : 100, store }
    // Names the stage reached, so that the one `catch` can record which failed: a rejected
    // request, a reply without credentials, or the kit.
    let step = 'credentials error for payment methods'
    try {
      const path = '/adyen/fetchAdyenCredentials'
      const reply = await accountBackend.post<AdyenCredentials>(path, adyenRequest(what, isForWallet))
      step = 'credentials fetch failed'
      if (!reply?.success || !reply.data) throw new Error('No credentials')
      step = 'getPaymentMethods error'
      const methods = methodsReader.read(await adyen.getPaymentMethods(reply.data))
      if (!methods) throw new Error('No list')
      // Both lists are worked out from the same answer; an answer without stored cards hands over
      // an empty list.
      const others = othersIn(methods)
      this.state.others = others
      savedCards.keepAdyens(cardsIn(methods))
      const {
        applePayAvailable,
        googlePayAvailable,
        paymentMethods = [],
        storedPaymentMethods = [],
      } = methods
      if (where === 'express checkout') {
        const caps = { applePayAvailable, googlePayAvailable }
        actions.record('Adyen express checkout - device capabilities', { caps })
      }
      const done = where === 'express checkout' ? 'stored cards loaded' : 'payment options loaded'
      actions.record(`Adyen ${where} - ${done}`, {
        storedCount: storedPaymentMethods.length,
        availableCount: paymentMethods.length,
        applePayPresent: others.includes('applePay'),
        googlePayPresent: others.includes('googlePay'),
        paypalPresent: others.includes('paypal'),
      })
      return true
    } catch {
      // A failed wallet listing goes unrecorded, though a successful one is recorded above.
      if (!isForWallet) actions.record(`Adyen ${where} - ${step}`, {}, true)
      return false
    }
  }
}

/**
 * Each top-level field may be absent, so a kit that names only PayPal still counts as having given
 * a list.
 */
const methodsReader = recordOf<AdyenMethods>({
  'storedPaymentMethods?': listOf(
    recordOf<NonNullable<AdyenMethods['storedPaymentMethods']>[number]>({
      ...each(aText, 'id', 'type'),
      ...each(aText, 'brand?', 'lastFour?', 'expiryMonth?', 'expiryYear?'),
    }),
  ),
  'paymentMethods?': listOf(recordOf<{ type: string }>({ type: aText })),
  ...each(aFlag, 'applePayAvailable?', 'googlePayAvailable?'),
})

/**
 * The order is fixed here, whatever the kit's own: Apple Pay, Google Pay, PayPal. The first two
 * depend on the flags, PayPal on its entry in the list.
 */
const othersIn = ({ applePayAvailable, googlePayAvailable, paymentMethods = [] }: AdyenMethods) => [
  ...(applePayAvailable ? (['applePay'] as const) : []),
  ...(googlePayAvailable ? (['googlePay'] as const) : []),
  ...(paymentMethods.some(({ type }) => type === 'paypal') ? (['paypal'] as const) : []),
]

/**
 * Keeps type `scheme` alone. A card with brand `mc`, month `03` and year `2030` becomes
 * `mastercard` with expiry `03/2030`; if either part of the date is missing, the expiry is empty.
 */
const cardsIn = ({ storedPaymentMethods = [] }: AdyenMethods): SavedCard[] =>
  storedPaymentMethods
    .filter(({ type }) => type === 'scheme')
    .map(({ brand = '', expiryMonth, expiryYear, id, lastFour = '' }) => ({
      id,
      brand: brand.toLowerCase() === 'mc' ? 'mastercard' : brand,
      last4: lastFour,
      expiry: expiryMonth && expiryYear ? `${expiryMonth}/${expiryYear}` : '',
      postcode: '',
      funding: '',
      work: false,
    }))
