/*
 * Builds one well-filled customer account by handing newAccount two records: personal details
 * first, then what the account holds, such as cards, credit, allowances, addresses and
 * notifications. Most times are counted back from the caller's now, so the history looks equally
 * recent whenever the account is made. The parts refer to each other by plain values: the credit
 * renewal names a card by its id, and the credit events add up to the balance. A change to one of
 * them therefore needs a matching change to the other.
 */
import { newAccount } from '../accounts'
import { stamps } from '../loyalty'
import { creditEvent } from '../purses'
import { allowance } from './allowances'
import { savedVisa } from './savedVisa'

/**
 * Milliseconds in a day, 24 × 60 × 60 × 1000, because the credit events below subtract it from
 * now.getTime(), which counts milliseconds.
 */
const DAY = 86_400_000

/**
 * The id 101 must stay the one that openSessions gives for this account's session. Credit and its
 * events agree: 2500 bought, less 610 and 640 for two orders, leaves 1250. Events run from newest
 * to oldest, the order that addCredit keeps when it puts a new one in front. The renewal's token
 * has to equal the id given to savedVisa. Card years follow now, except the fixed end date of the
 * adyen card. Ratings stay paused for 365 days after now.
 */
export const maya = (now: Date) =>
  newAccount(
    {
      id: 101,
      firstName: 'Maya',
      lastName: 'Okafor',
      email: 'maya@harbour.example',
      callingCode: '+44',
      phoneCountryCodeId: 17,
      phone: '7700900417',
      building: 1,
      preferredLanguage: 'en',
      customerSegmentedLoyalties: [
        stamps(1, 'Harbour House', [11, 12, 13, 14, 15, 17], { points: 7, rewards: 1 }),
      ],
      concurrentLoyaltyCustomers: [
        {
          concurrentLoyaltyId: 3,
          name: 'Green points',
          storeIds: [11],
          points: 20,
          pointsRequired: 50,
          rewards: 0,
          redemptionType: 1,
          redemptionRates: [{ currency: 'gbp', lowestDenominationUnitsPerPoint: 3 }],
          hexCode: '#17734a',
        },
      ],
      employeeIdentifier: 'C::20417',
      customerGroups: [{ id: 4 }],
      allergies: [{ allergenId: 10, allergic: true }],
      birthdayDay: 14,
      birthdayMonth: 8,
      referralCode: 'MAYA-LUNCH',
    },
    {
      buildings: [1, 2, 3],
      favouriteStores: [11],
      ratingsPausedUntil: now.getTime() + 31_536_000_000,
      cards: {
        adyen: [{ id: 'adyen-maya', brand: 'mc', last4: '8210', endDate: '1131' }],
        card: [
          savedVisa('pm_maya_visa', now),
          {
            id: 'pm_maya_mastercard',
            card: {
              brand: 'mastercard',
              last4: '8210',
              exp_month: 11,
              exp_year: now.getFullYear() + 1,
              metadata: { work: 'true' },
            },
          },
        ],
      },
      credit: 1250,
      creditEvents: [
        creditEvent('ORDER', -640, now.getTime() - DAY, 4101),
        creditEvent('ORDER', -610, now.getTime() - 2 * DAY, 4100),
        creditEvent('CREDIT_PURCHASED', 2500, now.getTime() - 7 * DAY),
      ],
      creditRenewals: [
        { active: true, amount: 1500, threshold: 500, token: 'pm_maya_visa', paymentProviderId: 0 },
      ],
      // The company pays eight pounds of each lunch.
      allowances: [allowance(1, 'Company allowance', { amountLimit: 800 })],
      vouchers: { 'HARBOUR-TREAT': allowance(9, 'A treat from Harbour House', { amountLimit: 300 }) },
      addresses: [
        {
          id: 1,
          name: 'Home',
          description: '4 Redcliffe Parade',
          addressLineOne: 'Bristol',
          addressLineTwo: 'United Kingdom',
          postcode: 'BS1 6SP',
          deliveryInstructions: 'The blue door',
          latitude: 51.4476,
          longitude: -2.5938,
          fullAddress: '4 Redcliffe Parade, Bristol, United Kingdom, BS1 6SP',
          defaultSelected: true,
        },
        {
          id: 2,
          name: 'Studio',
          description: '27 Lantern Street',
          addressLineOne: 'Bristol',
          addressLineTwo: 'United Kingdom',
          postcode: 'BS1 4QA',
          deliveryInstructions: '',
          latitude: 51.4512,
          longitude: -2.5949,
          fullAddress: '27 Lantern Street, Bristol, United Kingdom, BS1 4QA',
          defaultSelected: false,
        },
      ],
      notifications: [
        {
          id: 3,
          title: 'Your order is on its way up',
          message: 'Green Kitchen has packed it. Collect it from the Level 2 counter.',
          time: now.getTime() - 900_000,
          converted: false,
        },
        {
          id: 1,
          title: 'Your lunch deal is back',
          message: 'Any bowl and a drink for £8 until Friday.',
          time: now.getTime() - 3_600_000,
          converted: false,
        },
        {
          id: 2,
          title: 'Corner Coffee has a new roast',
          message: 'Ask for the Harbour blend.',
          time: now.getTime() - 172_800_000,
          converted: true,
        },
      ],
    },
  )
