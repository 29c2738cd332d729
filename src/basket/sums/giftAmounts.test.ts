import { expect, test } from 'vitest'
import { changedDonation, roundUpAmount, tipOf } from './giftAmounts'

const share = (value: number) => ({ type: 'percentage', value })

test.each([
  [1234, 100, [222, 247, 309], 66],
  [1200, 100, [216, 240, 300], 0],
  [0, 100, [18, 20, 25], 0],
  [980, 1, [176, 196, 245], 0],
])('a total of %i, of which %i make one unit', (total, ratio, tips, roundUp) => {
  expect([18, 20, 25].map((value) => tipOf(share(value), total, ratio))).toEqual(tips)
  expect(tipOf({ type: 'fixed', value: 150 }, total, ratio)).toBe(150)
  expect(roundUpAmount(total, ratio)).toBe(roundUp)
})

test.each([
  [0, -1, 50, 0],
  [30, -1, 50, 0],
  [0, 1, 50, 50],
  [0, 1, 0, 1],
] as const)(
  'a donation of %i, changed by %i step of %i: %i',
  (donation, change, donationIncrement, wanted) => {
    expect(changedDonation(donation, change, { donationIncrement })).toBe(wanted)
  },
)
