/*
 * Checks which wallet tiles a customer gets, in what order and with what words. Each test changes
 * a few facts of a neutral customer and passes them to walletTiles with simple formatters and a
 * fixed time, so the expected texts don't depend on the real translations or the clock.
 */
import { expect, test } from 'vitest'
import { AllowanceType, type Allowance } from '../../../customer/allowance'
import type { CustomerSubscription } from '../../../customer/customer'
import type { Subscription } from '../../../engagement/SubscriptionsService'
import type { TesselWallet } from '../../../ordering/tenders/purses'
import { walletTiles, type WalletFacts } from './walletTiles'

/**
 * Months count from 0, so this is 2 June, whose weekday appears in the hours.
 */
const wednesday = new Date(2027, 5, 2, 9)
const words = {
  // Gives back the key followed by its values, so a test sees which text was asked for and with
  // what.
  t: (key: string, values: Record<string, string> = {}) =>
    ({ WED: 'Wed' })[key] ?? [key, ...Object.values(values)].join(' '),
  money: (amount: number) => (amount / 100).toFixed(2),
  clock: (hour: number, minute: number) =>
    [hour, minute].map((part) => String(part).padStart(2, '0')).join(':'),
  logo: (file: string) => `logos/${file}`,
}
/**
 * Yields no tiles by itself. hasPaidBefore is true because false would add the paymentMethods
 * tile.
 */
const nothing: WalletFacts = {
  building: {},
  allStoresAreViewOnly: false,
  hasPaidBefore: true,
  phoneWallet: null,
  credit: 0,
  allowances: [],
  subscriptions: [],
  joined: [],
  purses: [],
}
const tiles = (facts: Partial<WalletFacts>) => walletTiles({ ...nothing, ...facts }, words, wednesday)

test.each<[string, Partial<Allowance>, object]>([
  ['plain', {}, { name: 'Lunch', message: '5.50', hours: '' }],
  ['in per cent', { percentageDiscount: 10 }, { name: 'Lunch', message: '10%' }],
  [
    'of the salary',
    { type: AllowanceType.SalaryDeduction },
    { name: '', message: '_NUMBER__SALARY_SPENT 2.50', picture: 'logos/leaf.webp' },
  ],
  [
    'for a part of the day',
    { openHour: 8, openMinute: 0, closeHour: 14, closeMinute: 0 },
    { hours: 'Wed 08:00 - 14:00' },
  ],
  ['for the whole day', { openHour: 0, openMinute: 0, closeHour: 23, closeMinute: 59 }, { hours: '' }],
  ['with half of its hours', { openHour: 8, openMinute: 0 }, { hours: '' }],
])('an allowance %s', (_case, more, tile) => {
  // Amounts are in hundredths: 800 less 250 leaves the 5.50 of a plain allowance, while a salary
  // deduction shows the 2.50 spent.
  const allowance = { allowanceId: 1, allowanceName: 'Lunch', amountLimit: 800, amountSpent: 250, ...more }
  const building = { logoImage: 'leaf.webp' }
  expect(tiles({ allowances: [allowance as Allowance], building })).toMatchObject([tile])
})

test('every means of payment has its place, and none shows where the site pays', () => {
  const facts = {
    hasPaidBefore: false,
    credit: 1250,
    allowances: [{ allowanceId: 3 } as Allowance],
    subscriptions: [{ id: 61, name: 'Coffee club' } as Subscription],
    joined: [61, 9].map((subscriptionId) => ({ subscriptionId }) as CustomerSubscription),
    purses: [{ tenderId: 4, name: 'Purse', balanceText: '5', balanceTextCheckout: 'N/A' } as TesselWallet],
  }
  // Only 61 is both joined and among the subscriptions, so the joined 9 gets no tile.
  const ids = ['paymentMethods', 'credit', 'allowance-3', 'subscription-61', 'tessel-4']
  expect(tiles(facts).map(({ id }) => id)).toEqual(ids)
  // A checkout balance of N/A leaves the message empty, although balanceText holds 5.
  expect(tiles(facts).at(-1)).toMatchObject({ name: 'Purse', message: '' })
  expect(tiles({ ...facts, building: { isFreeIssue: true } })).toEqual([])
  // With view-only stores, even the hint to add a payment method is left out.
  expect(tiles({ hasPaidBefore: false, allStoresAreViewOnly: true })).toEqual([])
})
