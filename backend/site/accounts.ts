/** What the backend keeps of one customer. */
export interface Account {
  /** The sign-in name. */
  username: string
  password: string
  /** What `/customer/retrieve` answers. */
  customer: CustomerRecord
  roles: CustomerRoles
  /** Buildings that the customer has joined. */
  buildings: number[]
  /** The customer's role, which decides prices, by building. */
  buildingRoles: Record<number, number>
  filters: object
  favouriteItems: number[]
  favouriteStores: number[]
  notifications: NotificationRecord[]
  termsAccepted: boolean
  /** A saved card's id, `applePay`, `googlePay` or `paypal`; empty for none. */
  defaultPayment: string
  /** In the lowest unit of the customer's currency. */
  credit: number
  pushToken: string
}

export interface CustomerRecord {
  id: number
  firstName: string
  lastName: string
  email: string
  /** The site the customer is checked in to; 0 for none. */
  building: number
  allergies: { allergenId: number; allergic: boolean }[]
  customerGroups: { id: number }[]
  [more: string]: unknown
}

interface CustomerRoles {
  roles: string[]
  storeId: number
  kioskConfiguration: object
}

interface NotificationRecord {
  id: number
  title: string
  message: string
  time: number
  converted: boolean
}

/** Opens the demonstration accounts of this process, and nothing else. */
export const demonstrationPassword = 'Lunch-at-12-please'

export function newAccount(customer: CustomerRecord, more: Partial<Account> = {}): Account {
  return {
    username: customer.email,
    password: demonstrationPassword,
    customer,
    roles: { roles: [], storeId: -1, kioskConfiguration: {} },
    buildings: customer.building ? [customer.building] : [],
    buildingRoles: {},
    filters: {},
    favouriteItems: [],
    favouriteStores: [],
    notifications: [],
    termsAccepted: true,
    defaultPayment: '',
    credit: 0,
    pushToken: '',
    ...more,
  }
}

export const accounts = (now: Date): Account[] => [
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
      credit: 1250,
      notifications: [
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
]

/** Sessions that stand from the start, for tests and for a quick look around. */
export const openSessions = { 'session-of-maya': 101, 'session-of-elodie': 102, 'session-of-tom': 103 }

/** What the profile screen sends: some choices have other names there than in the record. */
export interface CustomerChanges extends Partial<CustomerRecord> {
  language?: string
  countryId?: number
  buildingId?: number
  emailReceipts?: boolean
}

export function changeCustomer(account: Account, changes: CustomerChanges): CustomerRecord {
  const { id: _id, language, countryId, buildingId: _building, emailReceipts, ...fields } = changes
  Object.assign(
    account.customer,
    fields,
    language !== undefined && { preferredLanguage: language },
    countryId !== undefined && { lastCountry: countryId },
    emailReceipts !== undefined && { emailReceiptsOptOut: !emailReceipts },
  )
  return account.customer
}
