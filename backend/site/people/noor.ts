/*
 * Builds an account with two purses that count differently. The first holds money in pence, so
 * wordedPurse shows its 2150 as £21.50; the second has a unit and shows as "4 vouchers", and its
 * meals tender type makes isCounted true. Past purchases sit on the money purse, dated back from
 * the caller's now.
 */
import { TENDER_TYPE } from '../../../src/ordering/tenders/purses'
import { newAccount } from '../accounts'

/**
 * Milliseconds in a day: the purchases lie 4 and 2 of these before now, listed from older to
 * newer.
 */
const DAY = 86_400_000

/** Somebody who eats on campus: she pays with her card, and some dinners with vouchers of her meal plan. */
export const noor = (now: Date) =>
  newAccount(
    {
      id: 106,
      firstName: 'Noor',
      lastName: 'Haddad',
      email: 'noor@milllane.example',
      building: 2,
      preferredLanguage: 'en',
      tesselRealId: 'TESSEL-106',
      rawTesselRealId: 'TESSEL-106',
      customerGroups: [],
      allergies: [],
    },
    {
      buildings: [2],
      buildingRoles: { 2: 21 },
      purses: [
        {
          databaseId: 71,
          tenderId: 1,
          name: 'Campus purse',
          tenderType: 2,
          balance: 2150,
          purchases: [
            {
              requestedCompletionTime: now.getTime() - 4 * DAY,
              tradeId: 3907,
              storeName: 'The Weavers’ Table',
              amount: 845,
              refundAmount: 250,
            },
            {
              requestedCompletionTime: now.getTime() - 2 * DAY,
              tradeId: 3952,
              storeName: 'The Weavers’ Table',
              amount: 720,
              refundAmount: 0,
            },
          ],
        },
        {
          databaseId: 72,
          tenderId: 2,
          name: 'Dinner plan',
          tenderType: TENDER_TYPE.meals,
          balance: 4,
          unit: 'vouchers',
        },
      ],
    },
  )
