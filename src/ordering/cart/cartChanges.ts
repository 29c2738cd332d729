import { deepEqual } from '../../foundation/values/copy'
import type { DealItem } from '../prices/pricedCart'
import type { CartLine } from './cartLine'
import { sizedLine, stockOf, withQuantity, type CartChange, type LineMenu } from './quantity'

/**
 * Adds a line, or its units to an equal line. `apart`: it stands behind the equal one instead, as events want it, where
 * each line is somebody's.
 */
export function withLine(
  lines: readonly CartLine[],
  added: CartLine,
  menu: LineMenu,
  apart = false,
): readonly CartLine[] {
  const line = {
    ...added,
    modifierObjects: added.modifierObjects.toSorted((a, b) => a.modifierId - b.modifierId),
  }
  const index = lines.findIndex((one) => isSame(one, line))
  const same = lines[index]
  if (!same) return [...lines, line]
  if (apart) return lines.toSpliced(index + 1, 0, line)
  return lines.with(index, merged(same, line, menu))
}

/** Whether two lines are the same. Weighed dishes never are: each is weighed again. */
function isSame(a: CartLine, b: CartLine): boolean {
  return (
    a.menuItemLevelId === b.menuItemLevelId &&
    a.weightInGrams + b.weightInGrams === 0 &&
    a.comments === b.comments &&
    a.mealDealId === b.mealDealId &&
    a.batchId === b.batchId &&
    a.recipientName === b.recipientName &&
    a.selectedTime === b.selectedTime &&
    deepEqual(a.modifierObjects, b.modifierObjects)
  )
}

function merged(line: CartLine, added: CartLine, menu: LineMenu): CartLine {
  const quantity = line.quantity + added.quantity
  const level = menu.of(line)?.level
  if (level && quantity >= stockOf(level)) return sizedLine(line, stockOf(level), menu)
  const selectedItemTotalPrice = line.selectedItemTotalPrice + added.selectedItemTotalPrice
  return { ...line, quantity, selectedItemTotalPrice }
}

/**
 * Puts the edited line at the end, or adds it to the one that it now equals. It is still for the same person and time,
 * and in the same size part of the same deal. The units in deals that the backend has formed stay behind.
 */
export function withReplacement(
  lines: readonly CartLine[],
  id: string,
  replacement: CartLine,
  menu: LineMenu,
  inDeals = 0,
): readonly CartLine[] {
  const old = lines.find((line) => line.id === id)
  if (!old) return lines
  const { batchId, mealDealId, menuItemLevelId, recipientName, selectedTime } = old
  const edited = {
    recipientName,
    selectedTime,
    ...replacement,
    ...(menuItemLevelId === replacement.menuItemLevelId && { batchId, mealDealId }),
    id: inDeals ? replacement.id : id,
  }
  const others = lines.flatMap((line) => {
    if (line !== old) return [line]
    return inDeals ? [sizedLine(old, inDeals, menu)] : []
  })
  return withLine(others, edited, menu)
}

/** What a deal that the backend has formed took from the lines. */
export type DealUnits = readonly Pick<DealItem, 'lineId' | 'unitsOfOneDeal'>[]

/** One deal more or less. More is all or nothing: half a deal would be food at full price. */
export function withDeal(
  lines: readonly CartLine[],
  deal: DealUnits,
  direction: 1 | -1,
  menu: LineMenu,
): CartChange {
  let changed = lines
  for (const { lineId, unitsOfOneDeal } of deal) {
    const present = changed.find(({ id }) => id === lineId)?.quantity ?? 0
    const change = withQuantity(changed, lineId, present + direction * unitsOfOneDeal, menu)
    if (change.notice && direction > 0) return { lines, notice: change.notice }
    changed = change.lines
  }
  return { lines: changed }
}

/** What the order reports of a change: for each line that has more or fewer units, by how many. */
export function quantityChanges(
  before: readonly CartLine[],
  after: readonly CartLine[],
): { menuItemLevelId: number; quantityChange: number }[] {
  const keyOf = ({ id, menuItemLevelId }: CartLine) => `${id}/${menuItemLevelId}`
  const units = new Map<string, { menuItemLevelId: number; quantityChange: number }>()
  const count = (lines: readonly CartLine[], sign: 1 | -1) => {
    for (const line of lines) {
      const entry = units.get(keyOf(line)) ?? { menuItemLevelId: line.menuItemLevelId, quantityChange: 0 }
      entry.quantityChange += sign * line.quantity
      units.set(keyOf(line), entry)
    }
  }
  count(before, -1)
  count(after, 1)
  return [...units.values()].filter(({ quantityChange }) => quantityChange !== 0)
}
