import { sumOf } from '../../foundation/values/lists'
import type { BackendCartMealDeal } from '../prices/backendCart'
import type { PricedCart, PricedLine } from '../prices/pricedCart'
import type { Dish } from './coverage'

/** A part of the bill, and what the allowances before have left of it. */
export interface Payable {
  unpaid: number
}

export interface PayableDeal extends Payable {
  id: number
  units: number
}

/** The units of a line that no deal takes. */
export interface PayableLine extends Payable, Dish {
  units: number
  price: number
  /** The price of the line's choices. Where an allowance leaves them out, all of it comes off each unit. */
  modifiersPrice: number
}

/**
 * Deals and single dishes, the dearest first. Deals take the dearest units of a dish. `taxOnTop`: prices come without
 * the tax, which has to be paid too.
 */
export function payablesOf(
  cart: Pick<PricedCart, 'lines' | 'mealDeals'>,
  taxOnTop: boolean,
): { deals: PayableDeal[]; lines: PayableLine[] } {
  const lines = cart.lines
    .map((line) => payableLine(line, taxOnTop ? line.tax : 0))
    .toSorted((a, b) => b.price / b.units - a.price / a.units || b.menuItemLevelId - a.menuItemLevelId)
  const deals = cart.mealDeals
    .toSorted((a, b) => b.price - a.price || b.id - a.id)
    .map((deal) => takeDeal(deal, lines))
  for (const line of lines) {
    line.price += line.tax
    line.unpaid = line.price
  }
  return { deals, lines: lines.filter(({ units }) => units > 0) }
}

const payableLine = (line: PricedLine, tax: number) => ({
  menuItemId: line.item?.id ?? 0,
  menuItemLevelId: line.menuItemLevelId,
  units: line.quantity,
  price: line.price,
  tax,
  modifiersPrice: (line.modifiersPrice ?? 0) + (line.modifiersTax ?? 0),
  unpaid: 0,
})

/** Takes the deal's units out of `lines`, and their tax with them. */
function takeDeal(deal: BackendCartMealDeal, lines: ReturnType<typeof payableLine>[]): PayableDeal {
  let unpaid = deal.price
  for (const { menuItemLevelId, quantity, unitPrice } of deal.mealDealItemsList) {
    let wanted = quantity
    for (const line of lines) {
      const units = line.menuItemLevelId === menuItemLevelId ? Math.min(wanted, line.units) : 0
      if (!units) continue
      const tax = Math.floor((line.tax * units) / line.units)
      line.price -= units * unitPrice || (line.price * units) / line.units
      line.tax -= tax
      line.units -= units
      unpaid += tax
      wanted -= units
    }
  }
  return { id: deal.id, units: sumOf(deal.mealDealItemsList, ({ quantity }) => quantity), unpaid }
}
