/*
 * Checks how a bill is divided among allowances, campus cards, badges, gift card and credit, and
 * what is then left to pay or give back. Most cases build a bill with `aBill` and send it through
 * `pay`, which settles the choices and splits the bill by them. Other tests call the functions
 * behind ticks and units directly and feed their result into the next step, as successive taps
 * would. Amounts are in the lowest unit, and bills are dated on a Monday, which the weekday limits
 * rely on.
 */
import { expect, test } from 'vitest'
import { aBadge, anAllowance, aPricedCart, aPurse } from '../../../testing/bill'
import type { Received } from '../../catalogue/records/menu'
import type { Allowance } from '../../customer/allowance'
import type { BackendCart } from '../prices/backendCart'
import { PAYS_ANY_AMOUNT, TENDER_TYPE, type TesselWallet } from './purses'
import { chosenAllowances, keepAllowances, tickAllowance } from './allowanceChoices'
import type { OpenBill } from './bill'
import { changeUnits, tickCampusCard } from './campusCardChoices'
import { earlierPayment } from './earlierPayment'
import { splitBill, type Means } from './splitBill'
import { tenderHours } from './tenderHours'
import { dueOf } from './totalRows'
import { choicesAfterPrice, firstChoices, type TenderChoices } from './tenderChoices'

/** A bill of one dish. `cards`: the most that each purse of the campus card may pay of it. */
const aBill = (
  cartPrice: number,
  {
    cards = {},
    store = {},
    reply = {},
    ...fields
  }: Partial<Omit<OpenBill, 'store'>> & {
    cards?: Record<number, number>
    store?: Partial<OpenBill['store']>
    /**
     * Spread last into the cart, so it wins over what `cards` and `cartPrice` have set. The case
     * with deposits needs this: its dish stays at 900 while the cart's price becomes 1000.
     */
    reply?: Received<BackendCart>
  } = {},
): OpenBill => ({
  cart: aPricedCart([[1, 1, cartPrice]], {
    cartPrice,
    possibleTesselDatabaseIdsMapMultiple: cards,
    possibleTesselTotalAmount: Object.keys(cards).length ? cartPrice : 0,
    ...reply,
  }),
  store: {
    country: 'GB',
    linkedTesselTenders: [],
    paymentSetting: 0,
    requireCardForDeposit: false,
    ...store,
  },
  tradeType: 7,
  time: new Date(2027, 0, 4, 12),
  earlier: earlierPayment(),
  donation: 0,
  tip: 0,
  ...fields,
})

/**
 * An odd price rounds up in its favour: half of 1001 is expected to be 501.
 */
const half = anAllowance({ percentageDiscount: 50 })
/** 20.20, less what paying by campus card took off. The order doesn't say how much the card paid. */
const lunch = earlierPayment({
  amountCharged: 1870,
  amountChargedToAllowance: 1010,
  amountDiscountedFromTessel: 150,
})
/**
 * What the customer paid earlier lowers `left` but not `due`: 1500 after 1300 leaves 200, with
 * 1500 still due. What an allowance paid lowers both.
 */
const paid = (amountChargedToCustomer: number) => earlierPayment({ amountChargedToCustomer })

/** Pays as the checkout does after a price: the choices first, then the split. */
function pay(bill: OpenBill, means: Partial<Means>, chosen: Partial<TenderChoices> = {}) {
  const all = { allowances: [], campusCards: [], badgePay: [], credit: 0, giftCard: null, ...means }
  // Ticks every allowance that the case hands in, so that a case only has to list its means.
  const ticks = Object.fromEntries(all.allowances.map(({ allowanceId }) => [allowanceId, true]))
  // The credit starts as null here, because the bill's `paymentSetting` is below 3 in these cases.
  // A usable campus card turns that null into 0, so credit stays out beside such a card.
  const choices = choicesAfterPrice(
    { ...firstChoices(bill.store), allowances: ticks, ...chosen },
    all.campusCards,
    bill,
  )
  const split = splitBill(bill, all, choices)
  // Flattens the split, so that a case can name just the shares it is about. In `cards`, an empty
  // list means that no purse takes part, while [0] is a purse that takes part with nothing left to
  // pay.
  return {
    allowance: split.allowances.totalAllowanceRedeemed,
    cards: split.campusCards.shares.map(({ amount }) => amount),
    off: split.campusCards.discount,
    badges: Object.values(split.badgePay),
    credit: split.credit.amount,
    giftCard: split.giftCard?.charge,
    left: split.left,
    due: split.due,
    split,
    choices,
  }
}

/**
 * With this setting credit pays the tip as well: 900 and a tip of 100 take 1000 of it. With the
 * default setting it stops at 900 and leaves 100.
 */
const creditOnly = { store: { paymentSetting: 1 } }
/**
 * The id has to equal that of the purse and its key in `cards`. Ten percent of 455 is 45.5, which
 * rounds to 46 and leaves 409 for the card.
 */
const tenOff = { store: { linkedTesselTenders: [{ id: 5, discountPercent: 10 }] } }
const unlimited = { tenderType: TENDER_TYPE.unlimited }

// Each means pays from what the ones before it have left. An allowance of 500 leaves 700 of 1200,
// so the first purse pays 700 and the second 0. For the larger lunch only the 890 above the
// earlier 2020 is divided: 445 by the allowance, 445 by the card. For the smaller one the old
// discount shrinks with the price, from 150 to 75; 1010 less 75 is 935, and 1870 were charged, so
// 935 come back.
test.each<[string, OpenBill, Partial<Means>, object]>([
  [
    'allowance, then credit',
    aBill(1001),
    { allowances: [half], credit: 300 },
    { allowance: 501, credit: 300, left: 200 },
  ],
  [
    'a card with a discount',
    aBill(455, { cards: { 5: 455 }, ...tenOff }),
    { campusCards: [aPurse(5, { balance: 455 })] },
    { off: 46, cards: [409], left: 0 },
  ],
  [
    'the same beside an allowance that pays all',
    aBill(455, { cards: { 5: 455 }, ...tenOff }),
    { allowances: [anAllowance({ percentageDiscount: 100 })], campusCards: [aPurse(5, { balance: 455 })] },
    { allowance: 455, off: 0, cards: [0], left: 0 },
  ],
  [
    'cards that hold more than is left',
    aBill(1200, { cards: { 5: 1000, 6: 200 } }),
    {
      allowances: [anAllowance({ amountLimit: 500 })],
      campusCards: [aPurse(5, { balance: 1000 }), aPurse(6, { balance: 200 })],
    },
    { cards: [700, 0], left: 0 },
  ],
  [
    'a card that holds too little',
    aBill(500, { cards: { 5: 300 } }),
    { campusCards: [aPurse(5, { balance: 300 })], credit: 1000 },
    { cards: [], credit: 0, left: 500 },
  ],
  [
    'the same where only credit counts',
    aBill(500, { cards: { 5: 300 }, ...creditOnly }),
    { campusCards: [aPurse(5, { balance: 300 })], credit: 1000 },
    { cards: [], credit: 500, left: 0 },
  ],
  [
    'credit alone, with the tip',
    aBill(900, { tip: 100, ...creditOnly }),
    { credit: 2000 },
    { credit: 1000, left: 0 },
  ],
  [
    'elsewhere the tip is for the card',
    aBill(900, { tip: 100 }),
    { credit: 2000 },
    { credit: 900, left: 100 },
  ],
  [
    'a card without limit',
    aBill(900, { cards: { 5: 900 }, tip: 100 }),
    { campusCards: [aPurse(5, unlimited)] },
    { cards: [900], left: 0 },
  ],
  [
    'badges in their order',
    aBill(900),
    {
      badgePay: [
        aBadge({ amount: 200 }),
        aBadge({ storePaymentTenderId: 2, paymentTypeId: PAYS_ANY_AMOUNT, amount: -50 }),
      ],
      credit: 100,
    },
    { badges: [200, 700], left: 0 },
  ],
  [
    'a gift card with a discount, then credit',
    aBill(900, { reply: { vanteeDiscountAmount: 50, maxVanteeGiftCardDebitAmount: 400 } }),
    { giftCard: { balance: 1000, amount: 500 }, credit: 300 },
    { giftCard: 350, credit: 300, left: 250 },
  ],
  [
    'deposits by card',
    aBill(900, { store: { requireCardForDeposit: true }, reply: { cartPrice: 1000, recycleDeposit: 100 } }),
    { credit: 2000, allowances: [half] },
    { allowance: 450, credit: 450, left: 100 },
  ],
  [
    'a changed order for which company and card have paid',
    aBill(1200, { earlier: earlierPayment({ amountChargedToAllowance: 800, amountChargedToCustomer: 200 }) }),
    {},
    { left: 200, due: 400 },
  ],
  [
    'the same lunch again, for which half an allowance and a cheaper campus card have paid',
    aBill(2020, { cards: { 5: 800 }, earlier: lunch }),
    { allowances: [half], campusCards: [aPurse(5, { balance: 800 })], credit: 600 },
    { allowance: 0, cards: [], off: 150, credit: 0, left: 0 },
  ],
  [
    'a larger one',
    aBill(2910, { cards: { 5: 1000 }, earlier: lunch }),
    { allowances: [half], campusCards: [aPurse(5, { balance: 1000 })] },
    { allowance: 445, cards: [445], off: 150, left: 0 },
  ],
  ['a smaller one', aBill(1010, { earlier: lunch }), {}, { off: 75, left: -935 }],
  ['a dearer order than before', aBill(1500, { earlier: paid(1300) }), {}, { left: 200, due: 1500 }],
  ['a cheaper one', aBill(1000, { earlier: paid(1300) }), { credit: 500 }, { credit: 0, left: -300 }],
])('%s', (_, bill, means, shares) => {
  // Fields that a case doesn't name go unchecked, but lists have to match in length and order.
  expect(pay(bill, means)).toMatchObject(shares)
})

test('deals that only a meal plan may pay wait for one', () => {
  // `deals` and `mealPlan` are constants from further down. That works because this runs with the
  // test, once the whole module is loaded.
  const leaves = (balanceTextCheckout: string) =>
    pay(aBill(1000, { cards: { 5: 1000 }, reply: deals(2) }), {
      campusCards: [mealPlan(5, { balanceTextCheckout })],
    }).split.campusCards.leavesMealDeals
  // The purses differ in their text alone, so the number of meals is read from there. One meal for
  // two deals leaves a deal over; a text without a number holds nothing back.
  expect([leaves('1 meal left'), leaves('2 meals left'), leaves('N/A')]).toEqual([true, false, false])
})

/**
 * Declared before the table below, which calls it while the file loads.
 */
const deals = (count: number, hasMealPlanTender = true) => ({
  mealDeals: Array.from({ length: count }, (_, id) => ({ id, price: 500, hasMealPlanTender })),
})
/**
 * The balance of 1 is deliberately unlike the 3 meals in the text: four deals get 3 vouchers, so
 * the text decides.
 */
const mealPlan = (id: number, fields: Partial<TesselWallet> = {}) =>
  aPurse(id, { balance: 1, tenderType: TENDER_TYPE.meals, balanceTextCheckout: '3 meals left', ...fields })
/**
 * The bill's day is a Monday, so 600 applies and not the 900 of Tuesday. Only purses with
 * `hasMaxLimit` are held to it; the others pay past it in the same store.
 */
const mondays = { linkedTesselTenders: [{ id: 5, monMaxLimit: 600, tueMaxLimit: 900 }] }

// The last two columns are the amount and the count of each purse that takes part; purses that
// stay out have no entry. With units of 300, a price of 1000 needs 4, and the last one is only
// partly used. A purse with 2 units stops at 600.
test.each<[string, object, TesselWallet[], number[], number[]]>([
  ['a meal plan pays deals', deals(2), [mealPlan(5)], [1000], [2]],
  ['it has a voucher for each', deals(4), [mealPlan(5)], [1000], [3]],
  [
    'without a deal for it, it pays nothing',
    deals(1, false),
    [mealPlan(5), aPurse(6, { balance: 1000 })],
    [1000],
    [0],
  ],
  [
    'units, as many as are needed',
    {},
    [aPurse(5, { isTypeUnits: true, unitValue: 300, balance: 9 })],
    [1000],
    [4],
  ],
  [
    'no more than a purse has',
    {},
    [aPurse(5, { isTypeUnits: true, unitValue: 300, balance: 2 })],
    [600],
    [2],
  ],
  [
    'an overdrawn purse pays nothing, and nobody pays its debt',
    {},
    [aPurse(5, { balance: -500 }), aPurse(6, { balance: 1000 })],
    [1000],
    [0],
  ],
  [
    'the limit of the weekday',
    {},
    [aPurse(5, { balance: 1000, hasMaxLimit: true }), aPurse(6, { balance: 900 })],
    [600, 400],
    [1, 0],
  ],
  [
    'for a meal plan, too',
    {},
    [mealPlan(5, { hasMaxLimit: true }), aPurse(6, { balance: 900 })],
    [600, 400],
    [1, 0],
  ],
  [
    'an account that pays alone',
    {},
    [aPurse(5, { balance: 100 }), aPurse(6, { balance: 1000, isUlmoAccount: true })],
    [1000],
    [0],
  ],
  [
    'a purse that the price leaves out',
    { possibleTesselDatabaseIdsMapMultiple: { 6: 1000 } },
    [aPurse(5, { balance: 1000 }), aPurse(6, { balance: 1000 })],
    [1000],
    [0],
  ],
])('campus cards: %s', (_, reply, campusCards, amounts, counts) => {
  const { split } = pay(aBill(1000, { cards: { 5: 1000, 6: 1000 }, reply, store: mondays }), { campusCards })
  expect(split.campusCards.shares.map(({ amount }) => amount)).toEqual(amounts)
  expect(split.campusCards.shares.map(({ mealDealCount }) => mealDealCount)).toEqual(counts)
})

// Purse 6 covers the price but pays alone, so the first choice leaves purse 5 idle.
test('a purse stays out until the person wants it; one that pays alone sends the others away', () => {
  const purses = [aPurse(5, { balance: 100 }), aPurse(6, { balance: 1000, isUlmoAccount: true })]
  const bill = aBill(1000, { cards: { 5: 1000, 6: 1000 } })
  const idle = (choices: Pick<TenderChoices, 'idleCampusCards'>) => [...choices.idleCampusCards]
  const [card, alone] = purses as [TesselWallet, TesselWallet]
  const { choices } = pay(bill, { campusCards: purses })
  expect(idle(choices)).toEqual([5])
  // `tickCampusCard` returns only the part that changes, so it is merged into the full choices
  // before the next price.
  const wanted = { ...choices, ...tickCampusCard(choices, purses, card, true) }
  expect(idle(wanted)).toEqual([6])
  // A new price must not bring back the first choice: the purse that the person wanted stays in.
  expect(idle(choicesAfterPrice(wanted, purses, bill))).toEqual([6])
  expect(idle(tickCampusCard(wanted, purses, alone, true))).toEqual([5])
  // Declining purse 5 doesn't call purse 6 back, so both are idle now.
  expect(idle(tickCampusCard(wanted, purses, card, false))).toEqual([6, 5])
})

// The order needs 4 units of 300 for 1000, although the purse holds 9. One step up therefore stays
// at 4, and the steps down end at 0 instead of going below it.
test('units go up to what the order needs, and keep the number that was chosen', () => {
  const purse = aPurse(5, { isTypeUnits: true, unitValue: 300, balance: 9 })
  const bill = aBill(1000, { cards: { 5: 1000 } })
  let { choices } = pay(bill, { campusCards: [purse] })
  // Each step builds on the choices that the one before it left behind, so the order of the steps
  // matters.
  const counts = ([1, -1, -1, -1, -1, -1] as const).map((step) => {
    choices = { ...choices, ...changeUnits(choices, [purse], purse, step, 1000) }
    return choices.units.count
  })
  // At 0 units the purse itself counts as idle.
  expect([counts, choices.idleCampusCards.includes(5)]).toEqual([[4, 3, 2, 1, 0, 0], true])
  // The new price would need 4 units again, but a chosen 0 stays 0.
  expect(choicesAfterPrice(choices, [purse], bill).units.count).toBe(0)
})

test('an allowance that can’t be combined pays alone', () => {
  // Allowances 1 and 2 can be combined, 3 can't. `ordinality` follows the id, which lets the order
  // of the chosen ones be checked.
  const [a, b, alone] = [1, 2, 3].map((allowanceId) =>
    anAllowance({ allowanceId, canBeClubbed: allowanceId < 3, ordinality: allowanceId }),
  ) as [Allowance, Allowance, Allowance]
  const offered = [a, b, alone]
  const both = tickAllowance(tickAllowance({}, offered, a, true), offered, b, true)
  // Each offered allowance gets an entry, the unticked one too, so that it no longer counts as
  // never offered.
  expect(both).toEqual({ 1: true, 2: true, 3: false })
  // The one with the higher `ordinality` comes first, whatever the order of ticking.
  expect(chosenAllowances(offered, both)).toEqual([b, a])
  const one = tickAllowance(both, offered, alone, true)
  expect(one).toEqual({ 1: false, 2: false, 3: true })
  // Allowance 2, which was sent away by 3, doesn't return when 1 is ticked.
  expect(tickAllowance(one, offered, a, true)).toEqual({ 1: true, 2: false, 3: false })

  // Nobody has chosen yet; what was chosen is still there; it has gone; everything was declined.
  expect(keepAllowances({}, offered, [])).toEqual({ ticks: { 1: true, 2: false, 3: false }, isChanged: true })
  expect(keepAllowances(both, offered, [a, b])).toEqual({ ticks: both, isChanged: false })
  // Allowance 3 is no longer offered, yet its tick is kept, and the declined ones aren't ticked in
  // its place. Only `isChanged` tells of the loss.
  expect(keepAllowances(one, [a, b], [alone])).toEqual({ ticks: one, isChanged: true })
  expect(keepAllowances({ 1: false }, [a], [])).toEqual({ ticks: { 1: false }, isChanged: false })
})

test('credit and badges pay what was named, at the next price as much of it as is possible', () => {
  const badge = aBadge({ amount: 500 })
  const means = { allowances: [], campusCards: [], badgePay: [badge], credit: 1000, giftCard: null }
  const bill = aBill(900)
  // The badge takes 200 of 900, so credit could pay up to 700. It pays the named 435 and leaves
  // 265.
  const named = { ...firstChoices(bill.store), badgePay: { 1: 200 }, credit: 435 }
  const split = (choices: TenderChoices) => {
    const { badgePay, credit, left } = splitBill(bill, means, choices)
    return [badgePay[1], credit.amount, credit.max, left]
  }
  expect(split(named)).toEqual([200, 435, 700, 265])
  expect(split(choicesAfterPrice(named, [], bill))).toEqual([200, 435, 700, 265])
  // At 500 the badge still takes its 200, and credit can give only 300 of the 435.
  const { badgePay, credit } = splitBill(aBill(500), means, choicesAfterPrice(named, [], aBill(500)))
  expect([badgePay[1], credit.amount]).toEqual([200, 300])
  // People with a campus card keep their credit unless they have named an amount.
  const card = aPurse(5, { balance: 900 })
  const byCard = aBill(900, { cards: { 5: 900 } })
  expect(choicesAfterPrice(named, [card], byCard).credit).toBe(435)
  expect(choicesAfterPrice(firstChoices(bill.store), [card], byCard).credit).toBe(0)
  // Zero is a choice of its own. Were it treated like a missing amount, both would pay as much as
  // they can again.
  const none = { ...named, badgePay: { 1: 0 }, credit: 0 }
  expect(split(choicesAfterPrice(none, [], bill))).toEqual([0, 0, 900, 900])
})

// Minutes that are missing count as 0. The last tender has hours for Monday alone, so Sunday
// yields an empty text.
test.each([
  [{ sunOpenHour: 9, sunCloseHour: 17, sunCloseMinute: 30 }, 0, '9:00 am - 5:30 pm'],
  [{ sunOpenHour: 9, sunCloseHour: 17, sunCloseMinute: 30 }, 1, '09:00 - 17:30'],
  [{ monOpenHour: 9, monCloseHour: 17 }, 0, ''],
] as const)('a tender with %j, written in format %i, pays on Sundays %s', (hours, format, text) => {
  // The third of January 2027 is a Sunday.
  expect(tenderHours({ id: 1, ...hours }, new Date(2027, 0, 3, 12), format)).toBe(text)
})

// No means are given, so the customer bears it all: 580 and a tip of 116 make 696, which is 124
// less than the 820 paid. Likewise 900 and 20 less 820 leave 100. A difference of zero counts as
// an amount to pay.
test.each<[what: string, price: number, more: Partial<OpenBill>, name: string, amount: number]>([
  [
    'a smaller lunch with a tip, for 8.20',
    580,
    { earlier: paid(820), tip: 116 },
    'AMOUNT_TO_BE_REFUNDED',
    124,
  ],
  ['the same lunch again', 820, { earlier: paid(820) }, 'AMOUNT_TO_PAY', 0],
  ['a larger one', 900, { earlier: paid(820), donation: 20 }, 'AMOUNT_TO_PAY', 100],
])(
  'of an order that is changed to %s, people hear what comes back or is due',
  (_what, price, more, name, amount) => {
    expect(dueOf(pay(aBill(price, more), {}))).toEqual({ name, amount })
  },
)
