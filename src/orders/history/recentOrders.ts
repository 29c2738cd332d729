import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { ModifierObject } from '../../catalogue/records/modifiers'
import type { Store } from '../../catalogue/records/store'
import type { PastLine, PastMenu } from './pastLine'
import { isOrderable } from '../../catalogue/items/choiceGroups'

/** One line of a recent order. The lines of one order follow one another. */
export interface TradeMenuItemLevel {
  /** The id of the order. */
  id: number
  menuItemLevelId: number
  quantity: number
  selectedModifierIds: number[]
  selectedModifierObjects: ModifierObject[]
  comments?: string | null
  /** Milliseconds since the epoch. */
  requestedCompletionTime: number
  /** Seconds since the epoch. */
  actualCompletionTime: number
  storeId: number
  type: number
  style?: number | null
  tableId?: number | null
  totalMerchandiseValue?: number | null
  amountDiscountedFromPromotions?: number | null
  mealDealIds?: number[] | null
}

/** An order that can be placed again in one step. Money is in the lowest unit. */
export interface RecentOrder {
  readonly id: number
  readonly storeId: number
  readonly type: number
  readonly style: number | null
  /** 0: none. */
  readonly tableId: number
  /** Seconds since the epoch. */
  readonly actualCompletionTime: number
  readonly totalMerchandiseValue: number
  readonly amountDiscountedFromPromotions: number
  readonly mealDealIds: readonly number[]
  readonly isFavourite: boolean
  /** True: the store still takes such orders. */
  readonly canReorder: boolean
  /** All lines, also those that can't be had now. */
  readonly lines: readonly PastLine[]
}

/** The orders that the rows tell of, the newest first, but favourites before all others. */
export function recentOrders(
  rows: readonly TradeMenuItemLevel[],
  favouriteIds: readonly number[],
  storeOf: (storeId: number) => Store | undefined,
): RecentOrder[] {
  const byOrder = new Map<number, TradeMenuItemLevel[]>()
  for (const row of rows) byOrder.set(row.id, [...(byOrder.get(row.id) ?? []), row])
  const orders = [...byOrder.values()].map((lines) => {
    const [first] = lines as [TradeMenuItemLevel]
    return {
      id: first.id,
      storeId: first.storeId,
      type: first.type,
      style: first.style ?? null,
      tableId: first.tableId ?? 0,
      actualCompletionTime: first.actualCompletionTime,
      totalMerchandiseValue: first.totalMerchandiseValue ?? 0,
      amountDiscountedFromPromotions: first.amountDiscountedFromPromotions ?? 0,
      mealDealIds: first.mealDealIds ?? [],
      isFavourite: favouriteIds.includes(first.id),
      canReorder: canReorder(first.type, storeOf(first.storeId)),
      lines: lines.map(lineOfRow),
    }
  })
  return orders.toSorted((a, b) => Number(b.isFavourite) - Number(a.isFavourite))
}

const canReorder = (type: number, store: Store | undefined): boolean =>
  !!store && !store.selectionRequiredCheckout && takesOrders(store, type)

/** Whether the store still offers what such an order needs. */
export function takesOrders(store: Store, type: number): boolean {
  if (type === ORDER_TYPE.scanAndGo) return !!store.hasScanAndGo
  return (
    (type === ORDER_TYPE.orderAhead || type === ORDER_TYPE.prepareOnArrival) && !!store.hasOfficeCollection
  )
}

const lineOfRow = (row: TradeMenuItemLevel): PastLine => ({
  menuItemLevelId: row.menuItemLevelId,
  quantity: row.quantity,
  modifierObjects: (row.selectedModifierObjects ?? []).toSorted((a, b) => a.modifierId - b.modifierId),
  comments: row.comments ?? '',
})

/** The last line of each menu item that can be had today: people mostly want the same again. */
export function lastLines(
  rows: readonly TradeMenuItemLevel[],
  menu: Pick<PastMenu, 'of' | 'modifier'>,
): ReadonlyMap<number, PastLine> {
  const lines = new Map<number, PastLine>()
  for (const line of rows.map(lineOfRow)) {
    const item = menu.of(line)?.item
    if (!item || item.priceByWeight || lines.has(item.id)) continue
    const modifiers = line.modifierObjects.map(({ modifierId }) => menu.modifier(modifierId))
    if (modifiers.every((modifier) => modifier && isOrderable(modifier))) lines.set(item.id, line)
  }
  return lines
}

/**
 * A text that is the same for orders of the same dishes with the same choices, however many and with whatever comments.
 */
export function contentOf({ lines, storeId }: RecentOrder): string {
  const dishes = lines.map(({ menuItemLevelId, modifierObjects }) =>
    JSON.stringify([menuItemLevelId, modifierObjects]),
  )
  return [storeId, ...new Set(dishes.toSorted())].join()
}

export const compareOrderDetails = (a: RecentOrder, b: RecentOrder): boolean => contentOf(a) === contentOf(b)
