import { newAccount, type CampusWallet } from '../accounts'

const purse = {
  isTypeUnits: false,
  unitValue: 0,
  maxUnits: 10,
  mealTenderUnlimited: false,
  hasMaxLimit: false,
  isUlmoAccount: false,
}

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

/** Eats on campus: pays with her card, and some dinners with vouchers of her meal plan. */
export const noor = () =>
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
  )
