import type { ModifierObject } from '../../catalogue/records/modifiers'
import { generateUUID } from '../../foundation/values/ids'

/**
 * One line of the basket: ids and figures. Whoever shows it looks its item up in the menu, so that saved baskets stay
 * small and stock is today's. A change makes a new line with the same id. Money is in the lowest unit.
 */
export interface CartLine {
  /** Known to the phone alone: controls and windows name the line by it, and no request carries it. */
  readonly id: string
  readonly menuItemLevelId: number
  readonly quantity: number
  /** 0 for what isn't sold by weight. */
  readonly weightInGrams: number
  readonly modifierObjects: readonly ModifierObject[]
  /** One unit with its choices, without deposits. */
  readonly unitPrice: number
  /** The whole line with its deposits. */
  readonly selectedItemTotalPrice: number
  readonly preparationTimeInSeconds: number
  /** May begin with the line's own delivery time. */
  readonly comments: string
  /** 0: the line belongs to no deal. */
  readonly mealDealId: number
  /** Shared by the lines that were chosen together as one deal; else empty. */
  readonly batchId: string
  /** The person who gets the line, where orders name people. */
  readonly recipientName?: string
  /** True: the line was added from a suggestion. */
  readonly isUpsell: boolean
  /** The line's own delivery time: milliseconds since the epoch. */
  readonly selectedTime?: number
}

/** A line as every request carries it. */
export type SentLine = Omit<
  CartLine,
  'id' | 'unitPrice' | 'selectedItemTotalPrice' | 'preparationTimeInSeconds' | 'selectedTime'
> & {
  readonly modifiers: object
  /** ISO 8601, in UTC. */
  readonly selectedTime?: string
}

export const sentLine = ({
  id: _id,
  unitPrice: _unitPrice,
  selectedItemTotalPrice: _total,
  preparationTimeInSeconds: _preparation,
  selectedTime,
  ...line
}: CartLine): SentLine => ({
  ...line,
  modifiers: {},
  ...(selectedTime && { selectedTime: new Date(selectedTime).toISOString() }),
})

const isCount = (value: unknown) => Number.isInteger(value) && Number(value) > 0
const isChoice = (choice: ModifierObject | null) => isCount(choice?.modifierId)

/** A line from the phone's storage or from a till, which know nothing of ids. Null when it can't be ordered like this. */
export function receivedLine(sent: Partial<CartLine> | null): CartLine | null {
  if (!isCount(sent?.menuItemLevelId) || !isCount(sent?.quantity)) return null
  const { menuItemLevelId, quantity, recipientName } = sent as CartLine
  const modifierObjects = sent?.modifierObjects ?? []
  // A dish without one of its choices would be another dish.
  if (!Array.isArray(modifierObjects) || !modifierObjects.every(isChoice)) return null
  const selectedTime = new Date(sent?.selectedTime ?? NaN).getTime()
  const unitPrice = sent?.unitPrice ?? 0
  return {
    id: sent?.id ?? generateUUID(),
    menuItemLevelId,
    quantity,
    weightInGrams: sent?.weightInGrams ?? 0,
    modifierObjects,
    unitPrice,
    selectedItemTotalPrice: sent?.selectedItemTotalPrice ?? unitPrice * quantity,
    preparationTimeInSeconds: sent?.preparationTimeInSeconds ?? 0,
    comments: sent?.comments ?? '',
    mealDealId: sent?.mealDealId ?? 0,
    batchId: sent?.batchId ?? '',
    isUpsell: sent?.isUpsell ?? false,
    ...(recipientName && { recipientName }),
    ...(selectedTime && { selectedTime }),
  }
}

/** The lines of a stored basket; null: one is damaged, and the others alone would be another order. */
export function receivedLines(sent: readonly (Partial<CartLine> | null)[]): CartLine[] | null {
  const lines = sent.flatMap((line) => receivedLine(line) ?? [])
  return lines.length === sent.length ? lines : null
}
