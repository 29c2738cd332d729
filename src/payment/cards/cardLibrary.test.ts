/*
 * Checks which Stripe key an outlet gets, and what each outcome at the customer's bank comes to.
 */
import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { askBank, publishableKeyOf } from './cardLibrary'

const keys = { stripePublishableKeys: { DE: 'pk_de' }, stripePublishableKey: 'pk' }

// The country's own key goes first, then the general one. Without an outlet the key for GB is
// taken, and without any key the result is empty.
test.each([
  [keys, { country: 'DE' }, 'pk_de'],
  [keys, { country: 'FR' }, 'pk'],
  [{ ...keys, stripePublishableKeys: { GB: 'pk_gb' } }, null, 'pk_gb'],
  [{}, null, ''],
])('of %o at %o the key is %s', (partner, at, key) => {
  expect(publishableKeyOf(partner, at)).toBe(key)
})

test('what the customer tells their bank decides the payment; without an answer nobody knows', async () => {
  const { cards, services } = await startSignedIn()
  await services.partner.whenLoaded()
  const outlet = { country: 'GB', stripeAccountId: 'acct_1' }
  expect(await askBank(services, outlet)('secret')).toBe('pi_paid')
  // The third argument decides whether Stripe is opened for the outlet's own account.
  await askBank(services, outlet, true)('secret')
  expect(cards.opened.map(({ account }) => account)).toEqual([undefined, 'acct_1'])
  // Used up in this order: the bank's refusal rejects with its words, the broken line gives null.
  cards.payments.push({ error: { message: 'Not you' } }, new Error('The line is cut'))
  await expect(askBank(services, outlet)('secret')).rejects.toBe('Not you')
  expect(await askBank(services, outlet)('secret')).toBeNull()
  cards.available = false
  expect(await askBank(services, outlet)('secret')).toBeNull()
})
