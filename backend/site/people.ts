/*
 * Builds the accounts of the demonstration, each showing a different state: a full profile,
 * another language, a first day, a second factor or campus wallets. It is a function of the
 * current time, so dates stay fresh: the card expires two years on, the credit came 604,800,000
 * milliseconds or seven days ago, and the messages are fifteen minutes, an hour and two days old.
 * Account ids are fixed, because the open sessions refer to them, as the survey in offers.ts does
 * to 103. Numbers for buildings, allergens and stores must exist in the lists they point to.
 */
import { AllowanceType } from '../../src/customer/allowance'
import { newAccount, type Account, type CampusWallet } from './accounts'

/** Eight pounds of each lunch are on the house. */
const companyLunch = {
  allowanceId: 1,
  allowanceName: 'Company allowance',
  type: AllowanceType.UseOrLose,
  amountLimit: 800,
  amountSpent: 0,
  percentageDiscount: 0,
  customerPaysFirst: 0,
  canBeClubbed: true,
  ordinality: 1,
  tradeTypes: [],
  allItems: true,
  validItems: [],
  validMenuItemLevels: [],
  invalidMenuItemLevels: [],
  validMealDeals: [],
  includeDelivery: false,
  includeService: false,
  validTimePeriods: [],
}

/**
 * Holds the fields in which the two wallets agree. It is spread before a wallet's own fields, so a
 * value written after the spread wins: to give the dinner plan another maxUnits, add it there and
 * leave this one alone. A change here reaches both wallets. The spread copies the fields, and as
 * they are plain numbers and booleans, the wallets share nothing with this object afterwards.
 */
const purse = {
  isTypeUnits: false,
  unitValue: 0,
  maxUnits: 10,
  mealTenderUnlimited: false,
  hasMaxLimit: false,
  isUlmoAccount: false,
}

/**
 * The balance has a different unit in each wallet: 2150 is pence and reads £21.50, while 4 is a
 * number of dinners. The texts are written by hand and don't follow the balance, so a purse of
 * 1850 needs £18.50 in both of its texts. The account gets a deep copy through structuredClone;
 * without it, a dinner paid from the account could lower the balance in this list, and the next
 * call of people would start with 3 instead of 4. Each wallet needs its own databaseId and
 * tenderId.
 */
const campusWallets: CampusWallet[] = [
  {
    ...purse,
    databaseId: 71,
    tenderId: 1,
    name: 'Campus purse',
    tenderType: 2,
    balance: 2150,
    balanceText: '£21.50',
    balanceTextCheckout: '£21.50',
  },
  {
    ...purse,
    databaseId: 72,
    tenderId: 2,
    name: 'Dinner plan',
    tenderType: 3,
    balance: 4,
    balanceText: '4 dinners',
    balanceTextCheckout: '4 vouchers',
  },
]

/** Who uses the demonstration site. */
export const people = (now: Date): Account[] => [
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
      loyaltyPoints: 7,
      loyaltyRewards: 1,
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
      cards: {
        card: [
          {
            id: 'pm_maya_visa',
            card: {
              brand: 'visa',
              last4: '4242',
              exp_month: 4,
              exp_year: now.getFullYear() + 2,
              metadata: { work: 'false' },
            },
          },
        ],
      },
      credit: 1250,
      creditEvents: [{ timestampOfEvent: now.getTime() - 604_800_000, amount: 1250 }],
      allowances: [companyLunch],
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
  ),
  newAccount(
    {
      id: 102,
      firstName: 'Élodie',
      lastName: 'Marchand',
      email: 'elodie@lindenwerft.example',
      building: 3,
      preferredLanguage: 'fr',
      customerGroups: [],
      allergies: [],
    },
    { buildings: [3] },
  ),
  /** A first day: no site, no language, no choices yet. */
  newAccount({
    id: 103,
    firstName: 'Tom',
    lastName: 'Nowak',
    email: 'tom@harbour.example',
    building: 0,
    customerGroups: [],
    allergies: [],
  }),
  /** Signs in with an authenticator app, and hasn't seen the terms yet. */
  newAccount(
    {
      id: 104,
      firstName: 'Priya',
      lastName: 'Raman',
      email: 'priya@harbour.example',
      building: 1,
      customerGroups: [],
      allergies: [{ allergenId: 10, allergic: false }],
    },
    { secondFactor: 'authenticator', termsAccepted: false },
  ),
  /** Signs in with a link or a code that comes by e-mail. */
  newAccount(
    {
      id: 105,
      firstName: 'Sam',
      lastName: 'Whitlock',
      email: 'sam@harbour.example',
      building: 1,
      customerGroups: [],
      allergies: [],
    },
    { secondFactor: 'email' },
  ),
  /** Eats on campus: pays with her card, and some dinners with vouchers of her meal plan. */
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
    { buildings: [2], buildingRoles: { 2: 21 }, wallets: structuredClone(campusWallets) },
  ),
]

/** Sessions that stand from the start, for tests and for a quick look around. */
export const openSessions = {
  'session-of-maya': 101,
  'session-of-elodie': 102,
  'session-of-tom': 103,
  'session-of-noor': 106,
}
