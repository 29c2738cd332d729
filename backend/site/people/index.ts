import { newAccount, type Account } from '../accounts'
import { allowance } from './allowances'
import { kai } from './kai'
import { maya } from './maya'
import { noor } from './noor'
import { savedVisa } from './savedVisa'

/** People who use the demonstration site. */
export const people = (now: Date): Account[] => [
  maya(now),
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
  /** Signs in with a link or a code that comes by e-mail, and has never ordered. */
  newAccount(
    {
      id: 105,
      firstName: 'Sam',
      lastName: 'Whitlock',
      email: 'sam@harbour.example',
      building: 1,
      customerGroups: [],
      allergies: [{ allergenId: 10, allergic: false }],
    },
    { secondFactor: 'email', cards: { card: [savedVisa('pm_sam_visa', now)] } },
  ),
  noor(now),
  /** Works at the yard, and has saved what she filters menus by. */
  newAccount(
    {
      id: 107,
      firstName: 'Ada',
      lastName: 'Brandt',
      email: 'ada@tidewater.example',
      building: 5,
      preferredLanguage: 'en',
      customerGroups: [{ id: 4 }],
      allergies: [],
    },
    {
      buildings: [5],
      cards: { card: [savedVisa('pm_ada_visa', now)] },
      filters: {
        allergens: {},
        dietary: { 1: true },
        cuisines: {},
        calorieThreshold: 700,
        nutrientThreshold: { protein: 0, carbohydrates: 0, fat: 0, fibre: 0 },
        carbonFootprintThreshold: 0,
      },
      vouchers: { 'YARD-EVENTS': allowance(11, 'Events at the yard', { amountLimit: 50_000 }) },
    },
  ),
  /** A tablet on the counter of The Larder. */
  newAccount(
    {
      id: 108,
      firstName: 'Larder',
      lastName: 'Kiosk',
      email: 'kiosk@tidewater.example',
      building: 5,
      preferredLanguage: 'en',
      customerGroups: [],
      allergies: [],
    },
    { buildings: [5], roles: { roles: ['EPOS_CUSTOMER'], storeId: 51, kioskConfiguration: {} } },
  ),
  newAccount(
    {
      id: 109,
      firstName: 'Sanne',
      lastName: 'de Wit',
      email: 'sanne@wagenwerf.example',
      building: 8,
      preferredLanguage: 'en',
      customerGroups: [],
      allergies: [],
    },
    { buildings: [8] },
  ),
  kai(),
  newAccount(
    {
      id: 111,
      firstName: 'Femi',
      lastName: 'Adeyemi',
      email: 'femi@kestrel.example',
      building: 7,
      preferredLanguage: 'en',
      customerGroups: [],
      allergies: [],
    },
    { buildings: [7] },
  ),
  /** Works at a site with the older landing screen. */
  newAccount(
    {
      id: 140,
      firstName: 'Lena',
      lastName: 'Fischer',
      email: 'lena@longshore.example',
      building: 4,
      preferredLanguage: 'en',
      customerGroups: [],
      allergies: [],
    },
    { buildings: [4] },
  ),
  /** Has a card with Judopay. */
  newAccount(
    {
      id: 150,
      firstName: 'Rosa',
      lastName: 'Bell',
      email: 'rosa@signalyard.example',
      phone: '07700 900150',
      building: 11,
      preferredLanguage: 'en',
      tesselRealId: 'TESSEL-150',
      rawTesselRealId: 'TESSEL-150',
      customerGroups: [],
      allergies: [],
    },
    {
      buildings: [11],
      purses: [
        {
          databaseId: 151,
          tenderId: 151,
          name: 'Crew purse',
          tenderType: 2,
          balance: 1280,
          purchases: [
            {
              requestedCompletionTime: now.getTime() - 3 * 86_400_000,
              tradeId: 3987,
              storeName: 'The Signal Box',
              amount: 420,
              refundAmount: 0,
            },
          ],
        },
      ],
      cards: {
        judopay: [{ id: 1501, brand: 'Visa', last4: '4242', endDate: `04${(now.getFullYear() + 2) % 100}` }],
      },
    },
  ),
  /** Has a card with Freedompay, which asks in frames. */
  newAccount(
    {
      id: 160,
      firstName: 'Iris',
      lastName: 'Thorne',
      email: 'iris@mallardworks.example',
      phone: '07700-900160',
      building: 9,
      preferredLanguage: 'en',
      customerGroups: [],
      allergies: [],
    },
    {
      buildings: [9, 10],
      cards: {
        freedompay: [
          { id: 1601, brand: 'visa', last4: '4242', endDate: `04${(now.getFullYear() + 2) % 100}` },
        ],
      },
    },
  ),
]

/** Sessions that stand from the start, for tests and for a quick look around. */
export const openSessions: Record<string, number> = {
  'session-of-maya': 101,
  'session-of-elodie': 102,
  'session-of-tom': 103,
  'session-of-sam': 105,
  'session-of-noor': 106,
  'session-of-ada': 107,
  'session-of-kiosk': 108,
  'session-of-sanne': 109,
  'session-of-kai': 110,
  'session-of-femi': 111,
  'session-of-lena': 140,
  'session-of-rosa': 150,
  'session-of-iris': 160,
}
