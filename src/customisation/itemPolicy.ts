import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Check } from './adding/checks'
import { aboutPerson, type Question } from '../ordering/cart/questions'

/** How one screen lets people choose dishes. */
export interface ItemPolicy {
  /** True: a dish that can only be bought by scanning it doesn't open, and people are told why. */
  readonly explainsScanAndGo: boolean
  /** True: a dish doesn't open if the customer has reached its daily limit. */
  readonly heedsDailyLimit: boolean
  /** True: a dish opens as the customer had it last. */
  readonly startsWithLastOrder: boolean
  /**
   * Which dishes a plus adds without a window. `oneSize`: those with a single size; `knownSize`: also those whose size
   * was scanned; `anySize`: all, in their last size.
   */
  readonly addsAtOnce: 'oneSize' | 'knownSize' | 'anySize'
  /** True: the third plus in a row asks whether it is meant. */
  readonly asksThirdPlus: boolean
  readonly checks: readonly Check[]
  readonly questions: readonly Question[]
  /** True: dishes can be weighed on a scale beside the phone. */
  readonly weighs: boolean
  /** Order types in which people name somebody for each unit, if the store wants that. */
  readonly namedIn: readonly number[]
  /** True: at an event, equal lines aren't merged. */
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

/** A dish for a deal. The deal says how many there are. */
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
  /** All dishes of a deal, when it is added. */
  wholeDeal: { ...deal, checks: [...deal.checks, 'minimum', 'comingSoon', 'outOfReach'] },
  /** The basket, and the checkout at sites where it follows the menu at once. */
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
  /** Dishes off the shelf. Only those open that are on offer there at this hour. */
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
