import type { RenewalKeeper } from '../../customer/creditService'
import type { RouteName } from '../../foundation/navigation/routes'
import type { CardOnFileProvider } from '../cards/cardOnFile'
import { NEW_CARD } from '../methods/paymentMethods'
import type { CardProvider } from '../cards/savedCardsService'

/** What a provider's wallet has beside the balance, its history and a top-up. */
export interface WalletFeatures {
  /** Names it in the log. */
  page: string
  /** Whose saved cards it lists, with the phone's own wallet. None: the provider's page asks how people pay. */
  cards?: CardProvider
  cardPage?: Extract<RouteName, `app.payment${string}-show`>
  newCard?: Extract<RouteName, `app.payment${string}-add`>
  /** Instead: its own page takes new cards. */
  cardOnFile?: CardOnFileProvider
  /** Pays top-ups, too, and nobody's usual way. */
  alsoTopsUpBy?: 'swish' | typeof NEW_CARD
  /** What pays a top-up unless somebody chooses. */
  firstMethod?: 'phoneWallet' | 'card' | 'default'
  /** One of the methods is marked as the default even if nobody has chosen any. */
  marksAnyDefault?: boolean
  /** `soon`: saved by itself after a change. `button`: by a button of its own. */
  autoTopUp?: 'soon' | 'button'
  /** Who keeps its settings; none: the customer's account. */
  renewals?: RenewalKeeper
  /** Badges with a balance of their own. */
  badgePay?: boolean
  /** A code for the till. */
  customerCode?: boolean
  /** `code`: that of the card alone. `payments`: its purses open what they have paid. */
  campusCard?: 'code' | 'purses' | 'payments'
  /** Whoever links a campus card may be offered to pay through the payroll, and it gives each saved card a code. */
  payroll?: boolean
  employeePass?: boolean
}

const withCards = { firstMethod: 'phoneWallet', customerCode: true } as const

/** The wallets by their screens. */
export const wallets = {
  'app.payment': {
    ...withCards,
    page: 'Stripe',
    cards: 'STRIPE',
    cardPage: 'app.payment-show',
    newCard: 'app.payment-add',
    marksAnyDefault: true,
    autoTopUp: 'soon',
    badgePay: true,
    campusCard: 'purses',
    employeePass: true,
  },
  'app.payment-nets': {
    ...withCards,
    page: 'nets',
    cards: 'NETS',
    cardPage: 'app.payment-nets-show',
    cardOnFile: 'NETS',
    alsoTopsUpBy: 'swish',
    autoTopUp: 'soon',
    badgePay: true,
    firstMethod: 'card',
  },
  'app.payment-adyen': {
    ...withCards,
    page: 'Adyen',
    cards: 'ADYEN',
    cardPage: 'app.payment-adyen-show',
    alsoTopsUpBy: NEW_CARD,
    firstMethod: 'default',
    marksAnyDefault: true,
    autoTopUp: 'soon',
    badgePay: true,
    campusCard: 'code',
  },
  'app.payment-judopay': {
    ...withCards,
    page: 'Judopay',
    cards: 'JUDOPAY',
    cardPage: 'app.payment-judopay-show',
    newCard: 'app.payment-judopay-add',
    autoTopUp: 'button',
    renewals: 'judopay',
    campusCard: 'payments',
  },
  'app.payment-freedompay': {
    ...withCards,
    page: 'Freedompay',
    cards: 'FREEDOMPAY',
    cardPage: 'app.payment-freedompay-show',
    newCard: 'app.payment-freedompay-add',
    autoTopUp: 'button',
    renewals: 'freedompay',
    campusCard: 'payments',
    payroll: true,
    employeePass: true,
  },
  'app.payment-worldlineswiss': {
    page: 'worldlineswiss',
    cards: 'WORLDLINESWISS',
    cardOnFile: 'WORLDLINESWISS',
    cardPage: 'app.payment-worldlineswiss-show',
    firstMethod: 'card',
  },
  'app.payment-worldline': { page: 'worldline' },
  'app.payment-razorpay': { page: 'razorpay' },
  'app.payment-multisafepay': { page: 'multisafepay' },
  'app.payment-worldlineblue': { page: 'worldlineblue' },
} as const satisfies Partial<Record<RouteName, WalletFeatures>>

export type WalletRoute = keyof typeof wallets
