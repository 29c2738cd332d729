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
import type { BadgePayWallet } from '../../src/ordering/tenders/wallets'
import type { ReceivedCard } from '../../src/payment/cards/savedCard'
import type { CampusWallet } from './wallets'

/** What the backend keeps of one customer. */
export interface Account {
  /** The sign-in name. */
  username: string
  password: string
  /** What a password sign-in asks for in addition. */
  secondFactor?: 'authenticator' | 'email'
  /** What `/customer/retrieve` answers. */
  customer: CustomerRecord
  roles: CustomerRoles
  quorvoEmployee: boolean
  termsAccepted: boolean
  pushToken: string
  /** Milliseconds since the epoch: until then nobody asks for a rating. */
  ratingsPausedUntil: number
  notifications: RecentNotification[]

  /** Buildings that the customer has joined. */
  buildings: number[]
  /** The customer's role, which decides prices, by building. */
  buildingRoles: Record<number, number>
  addresses: CustomerAddress[]
  reservations: ReservedSlot[]

  filters: CustomerFilters
  favouriteItems: number[]
  favouriteStores: number[]
  mealPlans: number[]

  /** Saved ones by provider, as the paths name it. */
  cards: Record<string, ReceivedCard[]>
  /** A saved card's id, `applePay`, `googlePay` or `paypal`; empty for none. */
  defaultPayment: string
  /** In the lowest unit of the customer's currency. */
  credit: number
  creditEvents: CreditEvent[]
  creditRenewals: CreditRenewal[]
  allowances: Allowance[]
  /** On the campus card. */
  wallets: CampusWallet[]
  badges: BadgePayWallet[]
  /** What a code opens that the customer was sent. */
  vouchers: Record<string, Allowance>
}

type CustomerRecord = Partial<Customer> &
  Pick<Customer, 'firstName' | 'lastName' | 'email' | 'allergies' | 'customerGroups'> & {
    id: number
    /** The site the customer is checked in to; 0 for none. */
    building: number
  }

/** Opens the demonstration accounts of this process, and nothing else. */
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
    wallets: [],
    badges: [],
    vouchers: {},
    ...more,
  }
}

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
