import { internationalNumber, type BillingDetails } from '../billing/billingDetails'
import type { HpcIframeConfiguration } from './frameConfigurations'

/** What the bank of a card may want to know, in the provider's order. */
const keys = [
  'Amount',
  'CurrencyCode',
  'BillingAddress1',
  'BillingAddress2',
  'BillingCity',
  'BillingCountryCode',
  'BillingFirstName',
  'BillingLastName',
  'BillingPostalCode',
  'Email',
  'MobilePhone',
  'ChallengeIndicator',
  'AuthenticationIndicator',
] as const

type Known = Partial<Record<(typeof keys)[number], string | number>>

const fieldsOf = (known: Known) => keys.map((key) => ({ key, value: known[key] ?? '' }))

const ofCard = (details: BillingDetails): Known => ({
  BillingAddress1: details.address1,
  BillingAddress2: details.address2,
  BillingCity: details.town,
  BillingFirstName: details.firstName,
  BillingLastName: details.lastName,
  BillingPostalCode: details.postcode,
  Email: details.email,
  MobilePhone: internationalNumber(details),
  ChallengeIndicator: '04',
  AuthenticationIndicator: '04',
})

/** Banks ask nothing about gift cards. */
const GIFT_CARD_FIELDS = 11

/** Fills in whose card it is and what is paid. `amount`: in major units. */
export function filledIn(
  configuration: HpcIframeConfiguration,
  amount: string | number,
  details: BillingDetails | Pick<BillingDetails, 'countryCode' | 'currency'>,
): HpcIframeConfiguration {
  const { ConsumerAuthentication, OrderDetails } = configuration
  const CurrencyCode = details.currency.toUpperCase()
  const sum = { Amount: amount, CurrencyCode, BillingCountryCode: details.countryCode }
  const isCard = 'email' in details
  const Fields = fieldsOf({ ...sum, ...(isCard && ofCard(details)) }).slice(
    0,
    isCard ? keys.length : GIFT_CARD_FIELDS,
  )
  return {
    ...configuration,
    ConsumerAuthentication: { ...ConsumerAuthentication, Fields },
    OrderDetails: { ...OrderDetails, CurrencyCode, TransactionTotal: amount },
  }
}
