import type { MenuItem } from '../../catalogue/records/menu'
import { withoutDropOffTime } from '../cart/dropOffTime'
import type { CartLine } from '../cart/cartLine'
import type { BackendCart, BackendCartItem, BackendCartMealDeal, BackendDealItem } from './backendCart'
import { splitDescription, type LineText } from '../../orders/tracking/splitDescription'

/** What the menus know of the lines of a basket. */
export interface Dishes {
  itemOf(menuItemLevelId: number): MenuItem | null
  modifierName(modifierId: number): string | null
}

export interface PricedCart extends Omit<BackendCart, 'items' | 'mealDeals'> {
  lines: PricedLine[]
  mealDeals: PricedMealDeal[]
}

export interface PricedLine extends Omit<BackendCartItem, 'description'>, LineText {
  /** The line as it was sent. */
  line: CartLine
  /** The dish of the line; null: the menu no longer has it. The line still shows, since it still costs. */
  item: MenuItem | null
  /** What the deals leave of the line. A basket lists only lines of which something is left. */
  left: { quantity: number; price: number }
}

export interface PricedMealDeal extends BackendCartMealDeal {
  /** The index of the deal in the reply, which may have the same one twice. */
  row: number
  /** The price that is struck through beside the other; null where the deal saves nothing. */
  fullPrice: number | null
  items: DealItem[]
}

/** What a deal takes from one line. */
export interface DealItem extends LineText {
  lineId: string
  quantity: number
  /** The part of the quantity that makes one deal more, or one less. */
  unitsOfOneDeal: number
}

/** Gives each line the row of the reply that prices it, and each deal what it takes from the lines. */
export function pricedCart(reply: BackendCart, sent: readonly CartLine[], dishes: Dishes): PricedCart {
  const { items, mealDeals, ...rest } = reply
  const lines = sent.map((line, row) => pricedLine(line, items[row], dishes))
  return { ...rest, lines, mealDeals: mealDeals.map((deal, row) => pricedDeal(deal, row, lines)) }
}

/** A line without a row of its own, or without a price there, shows what the phone makes of it. */
export function pricedLine(line: CartLine, row: BackendCartItem | undefined, dishes: Dishes): PricedLine {
  const item = dishes.itemOf(line.menuItemLevelId)
  const own: BackendCartItem = {
    menuItemLevelId: line.menuItemLevelId,
    quantity: line.quantity,
    price: line.selectedItemTotalPrice,
    tax: 0,
  }
  const { description, ...figures } = row && row.quantity > 0 && Number.isFinite(row.price) ? row : own
  const text = description ? splitDescription(description) : ownText(line, item, dishes)
  return { ...figures, ...text, line, item, left: { quantity: figures.quantity, price: figures.price } }
}

function ownText(line: CartLine, item: MenuItem | null, dishes: Dishes): LineText {
  const options = line.modifierObjects.map(({ modifierId }) => dishes.modifierName(modifierId))
  return {
    name: item?.name || 'Unnamed Item',
    options: options.filter(Boolean).join(', '),
    instructions: withoutDropOffTime(line.comments),
    recipient: line.recipientName ?? '',
  }
}

/** Takes the deal's units out of what is left of `lines`. */
function pricedDeal(deal: BackendCartMealDeal, row: number, lines: readonly PricedLine[]): PricedMealDeal {
  const isCheaper = !deal.allowOvercharge && deal.originalPrice > deal.price
  return {
    ...deal,
    row,
    fullPrice: isCheaper ? deal.originalPrice : null,
    items: deal.mealDealItemsList.flatMap((entry) => takeUnits(entry, deal.quantity, lines)),
  }
}

function takeUnits(entry: BackendDealItem, deals: number, lines: readonly PricedLine[]): DealItem[] {
  let wanted = entry.quantity
  let wantedForOne = Math.max(1, Math.floor(entry.quantity / deals))
  const taken: DealItem[] = []
  for (const { line, left, name, options, instructions, recipient, ...whole } of lines) {
    const quantity = Math.min(wanted, left.quantity)
    if (line.menuItemLevelId !== entry.menuItemLevelId || quantity <= 0) continue
    const unitsOfOneDeal = Math.min(wantedForOne, quantity)
    wanted -= quantity
    wantedForOne -= unitsOfOneDeal
    left.quantity -= quantity
    left.price -= quantity * entry.unitPrice || Math.round((quantity * whole.price) / whole.quantity)
    taken.push({ lineId: line.id, quantity, unitsOfOneDeal, name, options, instructions, recipient })
  }
  return taken
}
