import type { Services } from '../../foundation/services'
import { aFlag, aNumber, aText, each, recordOf } from '../../foundation/values/reader'
import type { CardCheck } from '../../platform/platform'
import { billingCountriesOf, type BillingCountryInformation } from '../billing/billingCountries'
import type { BillingDetails } from '../billing/billingDetails'

/** An outlet's account with Judopay. Token and secret open it: neither is logged or shown. */
export interface JudopayCredentials {
  judopayId: string
  judopayApiToken: string
  /** Secret of the phone's own sheet. */
  judopaySecretPreAuth?: string
  judopaySandbox?: boolean
  /** Address of the page with the Apple Pay button; empty or missing: the build names it. */
  judopayApplePayDomain?: string
  /** Sum with which a new card is checked, in major units. */
  preAuthAmount?: number
}

const credentialsReader = recordOf<{ judopayCredentials: JudopayCredentials }>({
  judopayCredentials: recordOf<JudopayCredentials>({
    ...each(aText, 'judopayId', 'judopayApiToken', 'judopaySecretPreAuth?', 'judopayApplePayDomain?'),
    'judopaySandbox?': aFlag,
    'preAuthAmount?': aNumber,
  }),
})

/** Names under which Judopay and the backend know one payment. */
interface References {
  yourConsumerReference: string
  yourPaymentReference: string
}

export interface JudopayPaymentRequest extends References {
  judoId: string
  /** Amount in major units. */
  amount: number
  /** ISO code in capitals. */
  currency: string
}

/** Questions to a new card's bank. */
interface JudopayCardRequest extends JudopayPaymentRequest {
  phoneCountryCode: string
  challengeRequestIndicator: 'ChallengePreferred'
  initialRecurringPayment: 'true'
  billingAddress: Pick<BillingDetails, 'address1' | 'address2' | 'town' | 'postcode' | 'countryCode'>
  mobileNumber: string
  emailAddress: string
}

interface ReferenceReply extends Partial<References> {
  success?: boolean
  /** Judopay's own reference. */
  reference?: string
}

/** A payment that Judopay lets begin. */
export interface JudopayPayment<Request = JudopayPaymentRequest> {
  reference: string
  request: Request
}

const nobody: References = { yourConsumerReference: '', yourPaymentReference: '' }

export class JudopayService {
  private readonly countries

  constructor(private readonly use: Services) {
    this.countries = billingCountriesOf(use, 'judopay')
  }

  retrieveCountryInformation(): Promise<BillingCountryInformation> {
    return this.countries.get()
  }

  /** The outlet's account. Rejects when there is none. */
  async getJudopayCredentials(storeId?: number | null): Promise<JudopayCredentials> {
    const path = '/judopay/fetchJudopayCredentials'
    const reply = await this.use.accountBackend.post(
      path,
      storeId == null ? {} : { storeId },
      credentialsReader,
    )
    return reply.judopayCredentials
  }

  /** Has Judopay let a new card be checked. Null: refused. */
  getPreAuthReferenceString(
    { judopayId, preAuthAmount = 0 }: JudopayCredentials,
    details: BillingDetails,
  ): Promise<JudopayPayment | null> {
    const { address1, address2, countryCode, currency, email, mobileNumber, phoneCountryCode } = details
    const { postcode, town } = details
    const request: JudopayCardRequest = {
      judoId: '',
      ...nobody,
      amount: preAuthAmount,
      currency,
      phoneCountryCode,
      challengeRequestIndicator: 'ChallengePreferred',
      initialRecurringPayment: 'true',
      billingAddress: { address1, address2, town, postcode, countryCode },
      mobileNumber,
      emailAddress: email,
    }
    return this.refer('getPreAuthReferenceToAddCard', judopayId, request)
  }

  /** Has Judopay let Apple Pay take money. Null: refused. */
  getPreAuthReferenceStringApplePay(
    { judopayId }: JudopayCredentials,
    sum: Pick<JudopayPaymentRequest, 'amount' | 'currency'>,
  ): Promise<JudopayPayment | null> {
    return this.refer('getPreAuthReferenceToApplePay', judopayId, { judoId: '', ...nobody, ...sum })
  }

  async saveCard(check: CardCheck, details: BillingDetails): Promise<boolean> {
    const { email: emailAddress, mobileNumber, phoneCountryCode } = details
    const body = { ...check, phoneCountryCode, mobileNumber, emailAddress }
    const reply = await this.use.accountBackend.post<{ success?: boolean }>('/judopay/saveCardDetails', body)
    return reply?.success === true
  }

  private async refer(path: string, judoId: string, request: JudopayPaymentRequest) {
    const reply = await this.use.accountBackend.post<ReferenceReply>(`/judopay/${path}`, request)
    const { reference, success, yourConsumerReference = '', yourPaymentReference } = reply ?? {}
    if (!success || !reference || !yourPaymentReference) return null
    return { reference, request: { ...request, judoId, yourConsumerReference, yourPaymentReference } }
  }
}
