import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Check } from './adding/checks'
import { aboutPerson, type Question } from '../ordering/cart/questions'

/** How one screen lets people choose dishes. */
export interface ItemPolicy {
  /** True: a dish that the store sells only where people scan it is explained instead of opened. */
  readonly explainsScanAndGo: boolean
  /** True: nothing opens of which the customer has had enough for today. */
  readonly heedsDailyLimit: boolean
  /** True: a dish opens as the customer had it last. */
  readonly startsWithLastOrder: boolean
  /** Which dishes a plus adds without a window; `knownSize`: also in the one that was scanned; `anySize`: in the last one. */
  readonly addsAtOnce: 'oneSize' | 'knownSize' | 'anySize'
  /** True: the third plus in a row asks whether it is meant. */
  readonly asksThirdPlus: boolean
  readonly checks: readonly Check[]
  readonly questions: readonly Question[]
  /** True: there can be a scale beside the phone. */
  readonly weighs: boolean
  /** Order types in which each unit is for somebody with a name, where the store wants it. */
  readonly namedIn: readonly number[]
  /** True: equal lines of an event stay lines of their own. */
  readonly keepsApart: boolean
  /** True: a dish can become part of a deal. */
  readonly offersDeals: boolean
}

const allQuestions: readonly Question[] = [...aboutPerson, 'price']

/** Checks without which a line couldn't be ordered. */
const always: readonly Check[] = ['size', 'menu', 'unweighed', 'misweighed']

const store: ItemPolicy = {
  explainsScanAndGo: true,
  heedsDailyLimit: true,
  startsWithLastOrder: true,
  addsAtOnce: 'oneSize',
  asksThirdPlus: true,
  checks: [
    ...always,
    'choices',
    'soldOut',
    'minimum',
    'maximum',
    'stock',
    'dailyLimit',
    'tooLong',
    'tooShort',
    'tooFew',
    'comingSoon',
    'outOfReach',
  ],
  questions: allQuestions,
  weighs: true,
  namedIn: [ORDER_TYPE.hospitality, ORDER_TYPE.orderAhead],
  keepsApart: true,
  offersDeals: true,
}

/** A dish for a deal, which says itself how many there are. */
const deal: ItemPolicy = {
  ...store,
  checks: [...always, 'choices', 'soldOut', 'maximum', 'stock', 'tooLong', 'tooFew'],
  questions: aboutPerson,
  offersDeals: false,
}

export const itemPolicies = {
  store,
  favourites: { ...store, weighs: false, offersDeals: false },
  deal,
  /** A deal that is put together. */
  wholeDeal: { ...deal, checks: [...deal.checks, 'minimum', 'comingSoon', 'outOfReach'] },
  /** The basket, and the checkout, where a site's orders go there from the menu. */
  basket: {
    explainsScanAndGo: false,
    heedsDailyLimit: false,
    startsWithLastOrder: false,
    addsAtOnce: 'oneSize',
    asksThirdPlus: false,
    checks: [...always, 'tooLong', 'tooShort', 'tooFew'],
    questions: allQuestions,
    weighs: true,
    namedIn: [],
    keepsApart: false,
    offersDeals: false,
  },
  suggestions: {
    explainsScanAndGo: false,
    heedsDailyLimit: false,
    startsWithLastOrder: false,
    addsAtOnce: 'anySize',
    asksThirdPlus: false,
    checks: always,
    questions: ['allergy'],
    weighs: false,
    namedIn: [],
    keepsApart: false,
    offersDeals: false,
  },
  /** What somebody takes off the shelf. Only what is on offer there at that hour opens. */
  scan: {
    explainsScanAndGo: false,
    heedsDailyLimit: false,
    startsWithLastOrder: true,
    addsAtOnce: 'knownSize',
    asksThirdPlus: false,
    checks: [...always, 'harmful', 'closed', 'tooLong', 'tooFew'],
    questions: allQuestions,
    weighs: true,
    namedIn: [],
    keepsApart: false,
    offersDeals: false,
  },
} satisfies Record<string, ItemPolicy>
