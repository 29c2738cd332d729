/*
 * Charges a purchase through the Worldline kit. The preparation converts the amount, asks the
 * backend for credentials and builds the kit's request; the returned open shows the kit and reads
 * its answer. Without a kit or credentials, preparation ends with null and nothing opens.
 */
import type { Services } from '../../foundation/services'
import { askProvider } from '../hosted/askProvider'
import { kitCharging, type KitAnswer } from '../hosted/kitCharging'
import { KIT_FAILED, kitOf } from '../hosted/kitOf'
import { currencyOf, type Purchase } from '../purchase/purchase'

interface Credentials {
  success: boolean
  token: string
  merchantCode: string
  /** Key that goes back to the backend, which verifies the payment by it. */
  salt: string
  schemeCode: string
  txnId: string
}

const NO_CREDENTIALS = 'WORLDLINE_CREDENTIALS_NOT_FOUND'
const SUCCESS = '0300'
/** States in which the payment may still be made: initiated, awaited, and without a word. */
const OPEN = ['0398', '0396', '']
const WHITE = '#FFFFFF'

export const worldline = kitCharging({
  name: 'Worldline',
  folder: 'worldline',
  notSaved: KIT_FAILED,
  async prepare(use, what, log) {
    // The same figure goes to the backend, into the request and back to the caller, so it is
    // converted only once.
    const amount = use.currency.unitsOf(what.amount, currencyOf(what))
    // Looked up first, so that no credentials are fetched for a kit that isn't there.
    const kit = kitOf(use, 'worldline', log)
    if (!kit) return null
    const credentials = await askProvider<Credentials, Credentials>(
      use,
      '/worldline/fetchWorldlineCredentials/',
      { amount: String(amount), storeId: what.store?.id },
      (reply) => reply.success && (reply as Credentials),
      { unusable: NO_CREDENTIALS, failed: NO_CREDENTIALS, title: NO_CREDENTIALS },
    )
    log('get credentials', !credentials)
    if (!credentials) return null
    const { salt, txnId } = credentials
    const request = requestFor(use, what, credentials, String(amount))
    log('payment request')
    return {
      request,
      amount,
      reference: txnId,
      async open(): Promise<KitAnswer> {
        const response = await kit.open(request)
        // The status is the part before the first "|": "0300|a|b" gives "0300". A missing answer
        // or message gives the empty status, which is in OPEN, so silence counts as perhaps paid.
        const [status = ''] = response?.msg?.split('|') ?? []
        log('paymentCallback', false, { status })
        const isPaid = status === SUCCESS
        // Null for each status but SUCCESS, also for those in OPEN, where mayBePaid alone tells
        // that the payment isn't settled.
        const proof = isPaid ? { salt, responseMessage: response?.msg } : null
        return { response, status, proof, mayBePaid: OPEN.includes(status) }
      },
    }
  },
})

function requestFor(
  { build, customer, edition, platform }: Services,
  what: Purchase,
  { merchantCode, schemeCode, token, txnId }: Credentials,
  amount: string,
) {
  // Without a loaded customer, the request carries empty strings for id, phone and email instead
  // of undefined.
  const { email = '', id, phone = '' } = customer.load() ?? {}
  const { primaryHex } = edition.state
  return {
    features: {
      enableAbortResponse: true,
      enableExpressPay: true,
      enableInstrumentDeRegistration: true,
      enableMerTxnDetails: true,
    },
    consumerData: {
      deviceId: `${platform.name.toUpperCase()}SH2`,
      token,
      paymentMode: 'all',
      merchantLogoUrl: build.settings.hostedPages.WORLDLINE_MERCHANT_LOGO_URL,
      merchantId: merchantCode,
      currency: currencyOf(what).toUpperCase(),
      consumerId: String(id ?? ''),
      consumerMobileNo: phone,
      consumerEmailId: email,
      txnId,
      items: [{ itemId: schemeCode, amount, comAmt: '0' }],
      customStyle: {
        PRIMARY_COLOR_CODE: primaryHex || WHITE,
        SECONDARY_COLOR_CODE: WHITE,
        BUTTON_COLOR_CODE_1: primaryHex || WHITE,
        BUTTON_COLOR_CODE_2: WHITE,
      },
    },
  }
}
