import { internationalNumber, type BillingDetails } from '../billing/billingDetails'
import type { HpcIframeConfiguration } from './frameConfigurations'

/** Facts that the bank of a card may ask for, in the provider's order. */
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

/** Whether a card's bank may ask its owner: the last two fields are about that. */
export type Questions = 'some' | 'none'

/** Fills in the card's owner and the sum. `amount`: in major units. */
export function filledIn(
  configuration: HpcIframeConfiguration,
  amount: string | number,
  details: BillingDetails | Pick<BillingDetails, 'countryCode' | 'currency'>,
  questions: Questions = 'some',
): HpcIframeConfiguration {
  const { ConsumerAuthentication, OrderDetails } = configuration
  const CurrencyCode = details.currency.toUpperCase()
  const sum = { Amount: amount, CurrencyCode, BillingCountryCode: details.countryCode }
  const Fields = fieldsOf({ ...sum, ...('email' in details && ofCard(details)) })
  return {
    ...configuration,
    ConsumerAuthentication: {
      ...ConsumerAuthentication,
      Fields: questions === 'none' ? Fields.slice(0, -2) : Fields,
    },
    OrderDetails: { ...OrderDetails, CurrencyCode, TransactionTotal: amount },
  }
}
