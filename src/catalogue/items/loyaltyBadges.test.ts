/*
 * Checks the badges of item 5 for a customer with various schemes: their order, what they earn,
 * whether they can be redeemed, and which is the default. A last test expects no badges where
 * ordering is off.
 */
import { describe, expect, it } from 'vitest'
import { normaliseCustomer, type Customer } from '../../customer/customer'
import { menuItemLoyaltySchemes } from './loyaltyBadges'

describe('loyalty badges', () => {
  const place = { store: { currency: 'eur', hasViewOnly: false }, viewOnly: false, primaryHex: '#c73a1d' }
  const scheme = {
    concurrentLoyaltyId: 1,
    rewards: 1,
    earnType: 1,
    earningRates: [{ currency: 'GBP', lowestDenominationUnitsPerPoint: 10 }],
  }
  const customer = (schemes: object[]) =>
    normaliseCustomer({ loyaltyRewards: 0, concurrentLoyaltyCustomers: schemes } as Partial<Customer>)
  // The flag `loyalty` belongs to the item and alone decides whether the legacy badge is there.
  const badges = (schemes: object[], where = place, loyalty = false) =>
    menuItemLoyaltySchemes({ id: 5, loyalty }, customer(schemes), where)

  it('say what an item earns, and whether it is a reward', () => {
    const earning = { ...scheme, menuItemIds: [5] }
    const reward = { ...scheme, earnType: 0, rewardMenuItemIds: [5], hexCode: '#000000' }
    // The first scheme has no colour and takes that of the brand; the reward keeps its own. The
    // third names no item and leaves no trace.
    const { loyaltySchemes, defaultLoyaltyScheme } = badges([earning, reward, scheme], place, true)
    expect(loyaltySchemes).toMatchObject([
      { type: 'legacy', eligibleForRedemption: false, pointsValue: 1 },
      {
        type: 'concurrent',
        earnsPoints: true,
        eligibleForRedemption: false,
        pointsValue: 0,
        hexCode: '#c73a1d',
      },
      {
        type: 'concurrent',
        earnsPoints: false,
        eligibleForRedemption: true,
        pointsValue: 1,
        hexCode: '#000000',
      },
    ])
    // Identity matters here: the default is one of the listed badges, not a copy.
    expect(defaultLoyaltyScheme).toBe(loyaltySchemes[0])
    expect(badges([earning, reward]).defaultLoyaltyScheme).toBeNull()
    // Currencies match whatever their case, so 'gbp' finds the rate of 10 given for 'GBP'.
    const inPounds = { ...place, store: { currency: 'gbp', hasViewOnly: false } }
    expect(badges([earning], inPounds).loyaltySchemes).toMatchObject([{ pointsValue: 10 }])
  })

  it('are missing where nothing can be ordered', () => {
    // Ordering can be off for the app or for the store; either empties the list, even for an item
    // with the legacy flag.
    expect(badges([], { ...place, viewOnly: true }, true).loyaltySchemes).toEqual([])
    expect(
      badges([], { ...place, store: { currency: 'eur', hasViewOnly: true } }, true).loyaltySchemes,
    ).toEqual([])
  })
})
