import type { RenewalKeeper } from '../customer/CreditService'
import type { RouteName } from '../foundation/navigation/routes'
import type { PaymentProvider } from '../foundation/settings/payment'
import type { PaymentKits } from '../platform/platform'
import type { CardOnFileProvider } from './cards/cardOnFile'
import type { CardProvider } from './cards/SavedCardsService'
import type { NEW_CARD } from './methods/paymentMethods'
import type { PayWay } from './methods/payWays'
import type { Charging } from './purchase/charges'

/** Facts about a provider that the app knows before anybody pays. */
export interface Provider {
  /** Loads the module that takes money, which comes only where a site needs it. */
  charging: () => Promise<Charging>
  /** Plugin that takes the money. */
  kit?: keyof PaymentKits
  /** The screen of its wallet, which has a balance, its history and a top-up, and what follows here. */
  wallet: Extract<RouteName, `app.payment${string}`>
  /** Name of the wallet in the log. */
  logName: string
  /** Name in the log for a press of pay, where the provider takes every payment itself. */
  loggedAs?: string
  /** Name in the log for a press of pay by a phone's own wallet, where the provider takes only such payments. */
  walletsLoggedAs?: string
  /** Pay button of a provider whose own page asks how people pay. All that they see here is this button. */
  button?: PayWay
  /** Provider whose saved cards pay, with the phone's own wallet. Missing where there is a `button`. */
  cards?: CardProvider
  cardPage?: CardPage
  newCard?: Extract<RouteName, `app.payment${string}-add`>
  /** Page of the provider that takes new cards, in place of a screen for a new card. */
  cardOnFile?: CardOnFileProvider
  /** Methods that pay on the sheet that orders with one tap. Missing: all do. */
  paysAtOnceBy?: 'cards' | 'nothing'
  /** Another way to pay top-ups, which is nobody's usual one. */
  alsoTopsUpBy?: 'swish' | typeof NEW_CARD
  /** Method that pays a top-up unless somebody chooses. */
  firstMethod?: 'phoneWallet' | 'card' | 'default'
  /** True: one of the methods is marked as the default even if nobody has chosen any. */
  marksAnyDefault?: boolean
  /** Way in which settings of automatic top-ups are saved. `soon`: by themselves after a change. `button`: by a tap. */
  autoTopUp?: 'soon' | 'button'
  /** Folder that keeps those settings; missing: the customer's account. */
  renewals?: RenewalKeeper
  /** True: the wallet shows badges with a balance of their own. */
  badgePay?: boolean
  /** True: the wallet shows a code for the till. */
  customerCode?: boolean
  /**
   * Campus card in the wallet. `code`: its code alone. `purses`: its purses, too. `payments`: purses that open what
   * they have paid.
   */
  campusCard?: 'code' | 'purses' | 'payments'
  /**
   * True: whoever links a campus card may be offered to pay through the payroll, and it gives each saved card a code.
   */
  payroll?: boolean
  employeePass?: boolean
}

/** The page of a saved card. */
interface CardPage {
  screen: Extract<RouteName, `app.payment${string}-show`>
  /** Name of the page in the log. */
  logName: string
  /** True: the page opens also for a card that isn't known, and shows nothing of it. */
  opensEmpty?: boolean
  /** True: people are asked before a card is deleted. */
  asks?: boolean
  /** True: the page doesn't tell whose card it is. */
  isPlain?: boolean
}

const withCards = { firstMethod: 'phoneWallet', customerCode: true } as const

const stripe = {
  ...withCards,
  charging: async () => (await import('./purchase/stripeCharge')).stripe,
  wallet: 'app.payment',
  logName: 'Stripe',
  cards: 'STRIPE',
  cardPage: { screen: 'app.payment-show', logName: 'Payment - Stripe Show' },
  newCard: 'app.payment-add',
  marksAnyDefault: true,
  autoTopUp: 'soon',
  badgePay: true,
  campusCard: 'purses',
  employeePass: true,
} as const satisfies Provider

const table = {
  STRIPE: stripe,
  // The app has no way of its own for these two.
  WORLDPAY: stripe,
  SQUARE: stripe,
  JUDOPAY: {
    ...withCards,
    charging: async () => (await import('./judopay/judopay')).judopay,
    wallet: 'app.payment-judopay',
    logName: 'Judopay',
    walletsLoggedAs: 'Judopay',
    cards: 'JUDOPAY',
    cardPage: { screen: 'app.payment-judopay-show', logName: 'Payment - Judopay Show', opensEmpty: true },
    newCard: 'app.payment-judopay-add',
    autoTopUp: 'button',
    renewals: 'judopay',
    campusCard: 'payments',
  },
  FREEDOMPAY: {
    ...withCards,
    charging: async () => (await import('./freedompay/freedompayCharge')).freedompay,
    wallet: 'app.payment-freedompay',
    logName: 'Freedompay',
    walletsLoggedAs: 'Freedompay',
    cards: 'FREEDOMPAY',
    cardPage: {
      screen: 'app.payment-freedompay-show',
      logName: 'Payment -Freedompay Show',
      opensEmpty: true,
      asks: true,
    },
    newCard: 'app.payment-freedompay-add',
    autoTopUp: 'button',
    renewals: 'freedompay',
    campusCard: 'payments',
    payroll: true,
    employeePass: true,
  },
  ADYEN: {
    ...withCards,
    charging: async () => (await import('./adyen/adyen')).adyen,
    kit: 'adyen',
    wallet: 'app.payment-adyen',
    logName: 'Adyen',
    loggedAs: 'Adyen',
    cards: 'ADYEN',
    cardPage: { screen: 'app.payment-adyen-show', logName: 'Payment - Adyen Show', isPlain: true },
    alsoTopsUpBy: 'newCard',
    firstMethod: 'default',
    marksAnyDefault: true,
    autoTopUp: 'soon',
    badgePay: true,
    campusCard: 'code',
  },
  NETS: {
    ...withCards,
    charging: async () => (await import('./nets/nets')).nets,
    wallet: 'app.payment-nets',
    logName: 'nets',
    loggedAs: 'Nets',
    cards: 'NETS',
    cardPage: { screen: 'app.payment-nets-show', logName: 'Payment - Nets Show' },
    cardOnFile: 'NETS',
    paysAtOnceBy: 'cards',
    alsoTopsUpBy: 'swish',
    firstMethod: 'card',
    autoTopUp: 'soon',
    badgePay: true,
  },
  WORLDLINESWISS: {
    charging: async () => (await import('./worldlineswiss/worldlineswiss')).worldlineswiss,
    wallet: 'app.payment-worldlineswiss',
    logName: 'worldlineswiss',
    loggedAs: 'Worldlineswiss',
    cards: 'WORLDLINESWISS',
    cardPage: { screen: 'app.payment-worldlineswiss-show', logName: 'Payment - Worldlineswisss Show' },
    cardOnFile: 'WORLDLINESWISS',
    paysAtOnceBy: 'cards',
    firstMethod: 'card',
  },
  WORLDLINE: {
    charging: async () => (await import('./worldline/worldline')).worldline,
    kit: 'worldline',
    wallet: 'app.payment-worldline',
    logName: 'worldline',
    loggedAs: 'Worldline',
    button: { name: 'worldline', text: 'PAY_WITH_WORLDLINE' },
    paysAtOnceBy: 'nothing',
  },
  RAZORPAY: {
    charging: async () => (await import('./razorpay/razorpay')).razorpay,
    kit: 'razorpay',
    wallet: 'app.payment-razorpay',
    logName: 'razorpay',
    loggedAs: 'Razorpay',
    button: { name: 'razorpay', text: 'PAY_WITH_RAZORPAY' },
  },
  MULTISAFEPAY: {
    charging: async () => (await import('./multisafepay/multisafepay')).multisafepay,
    wallet: 'app.payment-multisafepay',
    logName: 'multisafepay',
    loggedAs: 'MultisafePay',
    button: { name: 'multisafepay', text: 'PAY_WITH_MULTISAFEPAY', spoken: 'multisafepay' },
  },
  WORLDLINEBLUE: {
    charging: async () => (await import('./worldlineblue/worldlineblue')).worldlineblue,
    wallet: 'app.payment-worldlineblue',
    logName: 'worldlineblue',
    loggedAs: 'Worldlineblue',
    button: { name: 'worldlineblue', text: 'PAY_WITH_WORLDLINEBLUE', spoken: 'worldline blue' },
  },
} as const satisfies Record<PaymentProvider, Provider>

type Table = typeof table

export type WalletRoute = Table[PaymentProvider]['wallet']
export type CardRoute = Extract<Table[PaymentProvider], { cardPage: object }>['cardPage']['screen']

/** The one list of all providers. */
export const providers: Readonly<Record<PaymentProvider, Provider & { wallet: WalletRoute }>> = table

export const providerOfWallet = (route: WalletRoute): Provider =>
  Object.values(providers).find(({ wallet }) => wallet === route)!

export function cardPageOf(route: CardRoute) {
  const { cardPage, cards, wallet } = Object.values(providers).find(
    (provider) => provider.cardPage?.screen === route,
  )!
  return { ...cardPage!, cards: cards!, wallet }
}
