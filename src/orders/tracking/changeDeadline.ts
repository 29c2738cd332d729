import type { TextKey } from '../../foundation/texts/keys'
import type { MenuItem } from '../../catalogue/records/menu'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { waitsForStore } from '../records/orderStates'
import type { Trade } from '../records/trade'

export type Change = 'edit' | 'cancel'

/** Until when an order can be changed, in milliseconds since the epoch, and why it can't be afterwards. */
export interface ChangeDeadline {
  end: number
  reason: TextKey
}

/** The last state in which anybody can still let go of an order. */
const LAST_STATE = 4

const scanned: readonly number[] = [ORDER_TYPE.scanAndGo, ORDER_TYPE.scanAndGoToo]

const fields = {
  edit: {
    allowed: 'canEdit',
    waiting: 'editTimeInSeconds',
    accepted: ['canEditAfterAccept', 'editTimeInSecondsAfterAccept'],
    due: ['canEditBeforeCollection', 'editTimeInSecondsBeforeCollection'],
    forbidden: 'CART_CONTAINS_ITEMS_WHICH_CANNOT_BE_EDITED',
    late: 'EDIT_TIME_HAS_PASSED',
  },
  cancel: {
    allowed: 'canCancel',
    waiting: 'cancellationTimeInSeconds',
    accepted: ['canCancelAfterAccept'],
    due: ['canCancelBeforeCollection'],
    forbidden: 'CART_CONTAINS_ITEMS_WHICH_CANNOT_BE_CANCELLED',
    late: 'CANCEL_TIME_HAS_PASSED',
  },
} as const

/**
 * The earliest end among the dishes counts for the whole order. `items`: of each line; undefined where the menu no
 * longer has it.
 */
export function changeDeadline(
  change: Change,
  trade: Trade,
  items: readonly (MenuItem | undefined)[],
): ChangeDeadline {
  const { forbidden } = fields[change]
  const never = { end: -Infinity, reason: forbidden }
  // What was scanned is taken already, and of no dishes nothing could be changed.
  const hasNothingToEdit = scanned.includes(trade.type) || !items.length
  if (trade.state > LAST_STATE || (change === 'edit' && hasNothingToEdit)) return never
  const ends = items.flatMap((item) => (item && endsOf(change, trade, item)) ?? [never])
  return ends.reduce((first, next) => (next.end < first.end ? next : first), {
    end: Infinity,
    reason: forbidden,
  })
}

/** The times until which a change is possible; null: it was never allowed. */
function endsOf(change: Change, trade: Trade, item: MenuItem): ChangeDeadline[] | null {
  const { accepted, allowed, due, late, waiting } = fields[change]
  if (waitsForStore(trade.state)) {
    const seconds = item[waiting]
    if (!item[allowed]) return null
    return typeof seconds === 'number' ? [{ end: after(trade.submitTime, seconds), reason: late }] : []
  }
  if (!item[accepted[0]] && !item[due[0]]) return null
  return [
    ...limits(item, accepted).map((seconds) => ({ end: after(trade.responseTime, seconds), reason: late })),
    ...limits(item, due).map((seconds) => ({
      end: after(trade.requestedCompletionTime, -seconds),
      reason: 'TOO_CLOSE_TO_REQUESTED_TIME' as const,
    })),
  ]
}

/** A plain `true` is no limit, and neither is nothing. */
const limits = (item: MenuItem, names: readonly (keyof MenuItem)[]): number[] =>
  names.map((name) => item[name]).filter((value): value is number => typeof value === 'number' && value > 0)

const after = (time: number | null | undefined, seconds: number): number =>
  time ? time + seconds * 1000 : Infinity
