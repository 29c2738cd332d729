import { deepEqual } from '../../foundation/values/copy'
import { sumOf } from '../../foundation/values/lists'
import type { CartLine } from '../cart/cartLine'
import { pricedLine, type Dishes, type PricedCart, type PricedLine, type PricedMealDeal } from './pricedCart'

/** What has happened since a cart was priced. */
interface Since {
  lines: readonly CartLine[]
  /** How many deals more or less people have asked for, by the deal's row. */
  deals: ReadonlyMap<number, number>
  /** True: the next price is on its way, and amounts wait for it. Else they are worked out. */
  isPricing: boolean
}

/** The cart as it is now, by its last price: every number follows at once. */
export function followCart(priced: PricedCart, since: Since, dishes: Dishes): PricedCart {
  const mealDeals = priced.mealDeals
    .map((deal) => followDeal(deal, since))
    .filter(({ quantity }) => quantity > 0)
  const items = mealDeals.flatMap((deal) => deal.items)
  const lines = since.lines.map((line) => {
    const taken = items.filter(({ lineId }) => lineId === line.id)
    const left = Math.max(0, line.quantity - sumOf(taken, ({ quantity }) => quantity))
    const before = priced.lines.find((one) => isSameDish(one.line, line))
    // Lines that haven't changed keep their record, so that only the others are drawn anew.
    if (before?.line === line && before.left.quantity === left) return before
    return followLine(line, left, before, since.isPricing, dishes)
  })
  return { ...priced, lines, mealDeals }
}

function followDeal(deal: PricedMealDeal, { deals, isPricing }: Since): PricedMealDeal {
  const more = deals.get(deal.row) ?? 0
  if (!more) return deal
  const quantity = deal.quantity + more
  const priceOf = (amount: number) => (isPricing ? amount : Math.round((amount * quantity) / deal.quantity))
  return {
    ...deal,
    quantity,
    price: priceOf(deal.price),
    originalPrice: priceOf(deal.originalPrice),
    fullPrice: deal.fullPrice && priceOf(deal.fullPrice),
    items: deal.items.map((item) => ({ ...item, quantity: item.quantity + more * item.unitsOfOneDeal })),
  }
}

function followLine(
  line: CartLine,
  left: number,
  before: PricedLine | undefined,
  isPricing: boolean,
  dishes: Dishes,
): PricedLine {
  const { quantity } = line
  const knowsPrice = before && (isPricing || before.quantity === quantity)
  const price = knowsPrice ? before.price : line.selectedItemTotalPrice
  const leftPrice =
    knowsPrice && before.left.quantity ? before.left.price : Math.round((price * left) / quantity)
  const known = before ?? pricedLine(line, undefined, dishes)
  const follow = (figure = 0) => (figure * quantity) / known.quantity
  return {
    ...known,
    line,
    quantity,
    calories: follow(known.calories),
    carbonFootprint: follow(known.carbonFootprint),
    price,
    left: { quantity: left, price: leftPrice },
  }
}

/** Whether two lines have the same dish. Their ids don't tell: an edited line keeps its own. */
const isSameDish = (a: CartLine, b: CartLine) =>
  a.id === b.id &&
  a.menuItemLevelId === b.menuItemLevelId &&
  a.weightInGrams === b.weightInGrams &&
  a.comments === b.comments &&
  a.recipientName === b.recipientName &&
  deepEqual(a.modifierObjects, b.modifierObjects)
