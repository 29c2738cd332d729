import { handleInput } from '../../foundation/http/handleInput'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { validateEmail } from '../../foundation/values/validation'
import type { BilledIn } from './billingCountries'

/** A card's owner, and the address for its bills. */
export interface BillingDetails extends BilledIn {
  firstName: string
  lastName: string
  email: string
  mobileNumber: string
  address1: string
  address2: string
  town: string
  postcode: string
}

/** The details of a card as far as the customer's record tells them, before anybody asks where it is billed. */
export function billingOf({ customer }: Services, home: BilledIn): BillingDetails {
  const { email = '', firstName = '', lastName = '', phone = '' } = customer.load() ?? {}
  const unknown = { address1: '', address2: '', town: '', postcode: '' }
  return { ...home, firstName, lastName, email, mobileNumber: phone, ...unknown }
}

export type BillingField = keyof BillingDetails

/** Details without markup, and without what people write between the digits of a number. */
export function cleanBilling(details: BillingDetails): BillingDetails {
  const clean = (value: string | number) => (typeof value === 'string' ? handleInput(value).trim() : value)
  const cleaned = Object.fromEntries(Object.entries(details).map(([field, value]) => [field, clean(value)]))
  const mobileNumber = handleInput(details.mobileNumber).replace(/[\s-]/g, '')
  return { ...(cleaned as unknown as BillingDetails), mobileNumber }
}

interface Check {
  field: BillingField
  text: TextKey
  /** Whether a value is good; missing: any is. */
  isGood?: (value: string) => boolean
}

/** Checks in the order of the form. */
const checks: readonly Check[] = [
  { field: 'firstName', text: 'PLEASE_ENTER_YOUR_FIRST_NAME' },
  { field: 'lastName', text: 'PLEASE_ENTER_YOUR_LAST_NAME' },
  { field: 'email', text: 'PLEASE_ENTER_YOUR_EMAIL_ADDRESS' },
  { field: 'email', text: 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS', isGood: validateEmail },
  { field: 'phoneCountryCode', text: 'PLEASE_SELECT_YOUR_MOBILE_PHONES_COUNTRY_CODE' },
  { field: 'mobileNumber', text: 'PLEASE_ENTER_YOUR_MOBILE_NUMBER', isGood: (text) => /^\+?\d+$/.test(text) },
  { field: 'currency', text: 'PLEASE_SELECT_YOUR_CARDS_DEFAULT_CURRENCY' },
  { field: 'address1', text: 'PLEASE_ENTER_BILLING_ADDRESS_LINE_1' },
  { field: 'town', text: 'PLEASE_ENTER_BILLING_CITY' },
  { field: 'postcode', text: 'PLEASE_ENTER_BILLING_POSTCODE' },
  { field: 'countryCode', text: 'PLEASE_SELECT_THE_BILLING_COUNTRY', isGood: (text) => Number(text) >= 1 },
]

/**
 * The first thing that is missing or wrong in cleaned details; null: nothing. `optional`: fields that may stay empty.
 */
export function billingProblem(
  details: BillingDetails,
  optional: readonly BillingField[] = [],
): Pick<Check, 'field' | 'text'> | null {
  const fails = ({ field, isGood }: Check) => {
    const value = String(details[field] || '')
    return !optional.includes(field) && (!value || (isGood && !isGood(value)))
  }
  return checks.find(fails) ?? null
}

/** The phone number for the card's bank: with its calling code, unless it was written with one. */
export const internationalNumber = ({
  mobileNumber,
  phoneCountryCode,
}: Pick<BillingDetails, 'mobileNumber' | 'phoneCountryCode'>): string => {
  const number = mobileNumber.replace(/[\s-]/g, '')
  return number.startsWith('+') ? number : `+${phoneCountryCode}${number}`
}
