/*
 * Billing details are cleaned before they are checked here, in the order the app needs, since the
 * checks don't trim anything themselves. One complete set of details passes, and each table row
 * spoils a copy of it, so that a failing row points to its own change. The remaining tests cover
 * how a number is written for the bank and what a country fills in.
 */
import { expect, test } from 'vitest'
import { britain, unitedStates, billedIn } from './billingCountries'
import { billingProblem, cleanBilling, internationalNumber, type BillingDetails } from './billingDetails'

/**
 * The number passes only after cleaning, which turns " 07700-900 123" into "07700900123".
 * `address2` may be empty, as no check asks for it.
 */
const maya: BillingDetails = {
  ...britain,
  firstName: 'Maya',
  lastName: 'Okafor',
  email: 'maya@harbour.example',
  mobileNumber: ' 07700-900 123',
  address1: '12 Quayside',
  address2: '',
  town: 'Bristol',
  postcode: 'BS1 4QA',
}

// Rows that spoil two fields show that the first check in the form's order wins. A country code of
// -1 isn't empty, so it reaches the check that asks for at least 1.
test.each<[Partial<BillingDetails>, string | undefined]>([
  [{}, undefined],
  [{ firstName: '', email: '' }, 'PLEASE_ENTER_YOUR_FIRST_NAME'],
  [{ email: ' ', town: '' }, 'PLEASE_ENTER_YOUR_EMAIL_ADDRESS'],
  [{ email: 'maya@harbour' }, 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS'],
  [{ mobileNumber: 'none' }, 'PLEASE_ENTER_YOUR_MOBILE_NUMBER'],
  [{ mobileNumber: '+44 7700 900123' }, undefined],
  [{ town: '', postcode: '' }, 'PLEASE_ENTER_BILLING_CITY'],
  [{ countryCode: -1 }, 'PLEASE_SELECT_THE_BILLING_COUNTRY'],
])('a bill with %j', (change, text) => {
  expect(billingProblem(cleanBilling({ ...maya, ...change }))?.text).toBe(text)
})

test('what a form doesn’t ask for may be missing', () => {
  const details = cleanBilling({ ...maya, firstName: '', town: '', postcode: '' })
  expect(billingProblem(details, ['firstName', 'town'])?.field).toBe('postcode')
})

test.each([
  ['07700-900123', '+4407700900123'],
  ['+44 7700 900123', '+447700900123'],
])('the bank reads %s as %s', (mobileNumber, number) => {
  expect(internationalNumber({ ...britain, mobileNumber })).toBe(number)
})

test('a country of which little is known keeps the rest', () => {
  const countries = {
    countryCodeList: [{ code: 'DE', countryCode: 276, name: 'Germany' }],
    phoneCountryCodeList: [],
    currencyList: [{ code: 'DE', currency: 'EUR' }],
  }
  expect(billedIn(countries, 'DE', unitedStates)).toEqual({
    ...unitedStates,
    countryCode: 276,
    currency: 'EUR',
  })
  expect(billedIn(countries, 'FR', britain)).toEqual(britain)
})
