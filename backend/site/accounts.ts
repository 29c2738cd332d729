import type { Allowance } from '../../src/customer/allowance'
import type { CreditEvent } from '../../src/customer/CreditService'
import type { Customer } from '../../src/customer/customer'
import type {
  CreditRenewal,
  CustomerAddress,
  CustomerFilters,
  CustomerRoles,
  RecentNotification,
  ReservedSlot,
} from '../../src/customer/records'
import type { BadgePayWallet } from '../../src/ordering/tenders/purses'
import type { ReceivedCard } from '../../src/payment/cards/savedCard'
import type { CampusPurse } from './purses'

/** The backend's record of one customer. */
export interface Account {
  /** The sign-in name. */
  username: string
  password: string
  /** Second factor that a password sign-in asks for. */
  secondFactor?: 'authenticator' | 'email'
  /** Answer of `/customer/retrieve`. */
  customer: CustomerRecord
  roles: CustomerRoles
  quorvoEmployee: boolean
  termsAccepted: boolean
  pushToken: string
  /** Time until which nobody asks for a rating, in milliseconds since the epoch. */
  ratingsPausedUntil: number
  notifications: RecentNotification[]

  /** Ids of the buildings that the customer has joined. */
  buildings: number[]
  /** Roles of the customer, which decide prices, by building. */
  buildingRoles: Record<number, number>
  addresses: CustomerAddress[]
  reservations: ReservedSlot[]

  filters: CustomerFilters
  favouriteItems: number[]
  favouriteStores: number[]
  mealPlans: number[]

  /** Saved cards by provider, as the paths name it. */
  cards: Record<string, ReceivedCard[]>
  /** Usual way to pay: a saved card's id, `applePay`, `googlePay` or `paypal`; empty for none. */
  defaultPayment: string
  /** Credit in the lowest unit of the customer's currency. */
  credit: number
  creditEvents: CreditEvent[]
  creditRenewals: CreditRenewal[]
  allowances: Allowance[]
  /** Purses on the campus card. */
  purses: CampusPurse[]
  badges: BadgePayWallet[]
  /** Allowances that open with a code that the customer was sent. */
  vouchers: Record<string, Allowance>
}

type CustomerRecord = Partial<Customer> &
  Pick<Customer, 'firstName' | 'lastName' | 'email' | 'allergies' | 'customerGroups'> & {
    id: number
    /** The site the customer is checked in to; 0 for none. */
    building: number
  }

/** Password of the demonstration accounts of this process, and of nothing else. */
export const demonstrationPassword = 'Lunch-at-12-please'

export function newAccount(customer: CustomerRecord, more: Partial<Account> = {}): Account {
  return {
    username: customer.email,
    password: demonstrationPassword,
    customer,
    roles: { roles: [], storeId: -1, kioskConfiguration: {} },
    quorvoEmployee: false,
    termsAccepted: true,
    pushToken: '',
    ratingsPausedUntil: 0,
    notifications: [],
    buildings: customer.building ? [customer.building] : [],
    buildingRoles: {},
    addresses: [],
    reservations: [],
    filters: {},
    favouriteItems: [],
    favouriteStores: [],
    mealPlans: [],
    cards: {},
    defaultPayment: '',
    credit: 0,
    creditEvents: [],
    creditRenewals: [],
    allowances: [],
    purses: [],
    badges: [],
    vouchers: {},
    ...more,
  }
}

/** Changes as the profile screen sends them: some choices have other names there than in the record. */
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
