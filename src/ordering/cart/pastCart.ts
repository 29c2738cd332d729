import { ORDER_STYLE } from '../../catalogue/records/orderTypes'
import { OWN_COUNTER, type Store } from '../../catalogue/records/store'
import type { CustomerAddress } from '../../customer/records'
import { idFilterComparator } from '../../foundation/values/lists'
import { getDateString } from '../../foundation/values/time'
import { splitDescription } from '../../orders/tracking/splitDescription'
import type { Trade, TradeItem } from '../../orders/records/trade'
import type { Cart } from './noCart'
import type { PastLine, PastMenu } from '../../orders/history/pastLine'
import { reorderedLine, reorderedLines } from './reorderedLines'
import { noWishes, type Wishes } from './wishes'

/** What it takes to order a placed order again. Recent orders tell it, and so do popular dishes. */
export interface PastOrder {
  /** 0: never placed. */
  readonly id: number
  readonly storeId: number
  readonly type: number
  readonly lines: readonly PastLine[]
  readonly mealDealIds: readonly number[]
  readonly meetingRoomId?: number | string | null
  /** One of `ORDER_STYLE`. */
  readonly style?: number | null
  /** The table at which somebody sat, by its id or its name. */
  readonly tableId?: number
  readonly tableName?: string | null
  /** The whole order, where it is known. */
  readonly trade?: Trade
}

/** How screens differ in the cart that they make of a placed order. */
export interface PastCartRules {
  /** True: the cart replaces the order, and so keeps all of it. Else it orders again what can still be had. */
  edits?: boolean
  /** True where the order is an event that is paid later: what the backend has saved of it changes. */
  isSavedEvent?: boolean
  /** True: the order's deals, its place and the suggestions for its dishes come back too. */
  restores?: boolean
  /** True: the cart becomes the store's open basket. */
  isKept?: boolean
  /** True: the cart names the order that it repeats. */
  repeats?: boolean
}

/** How and at which table an order was had. A robot's way goes by the type of its order. */
export function pastStyleAndTable(
  { style, tableId, tableName }: PastOrder,
  { kiwiBot, storeTables }: Pick<Store, 'kiwiBot' | 'storeTables'>,
): Pick<Wishes, 'style' | 'table'> {
  const table = storeTables?.find(({ id, name }) =>
    tableId ? idFilterComparator(id, tableId) : name === tableName,
  )
  return {
    style: kiwiBot ? null : (style ?? null),
    table: table ? { id: table.id, day: getDateString(new Date()) } : null,
  }
}

interface PastCart {
  cart: Pick<Cart, 'lines'> & Partial<Cart> & { storeId: number }
  /** Lines that can't be had any more. */
  unavailable: number
}

export function pastCart(
  order: PastOrder,
  menu: PastMenu,
  store: Pick<Store, 'autoBundleMealDeal' | 'kiwiBot' | 'storeTables'>,
  { edits = false, restores = false, repeats = false, isKept = false, isSavedEvent = false }: PastCartRules,
): PastCart {
  const { id, lines: past, mealDealIds, storeId, trade } = order
  const lines = edits
    ? past.flatMap((line) => reorderedLine(line, menu) ?? [])
    : reorderedLines(past, menu, { groupLimits: !trade }).lines
  const formsDeals = restores && !store.autoBundleMealDeal
  const cart = {
    storeId,
    lines,
    isKept,
    ...(formsDeals && { mealDealIds: [1, ...mealDealIds] }),
    ...(edits &&
      trade && {
        editOrderDetails: { originalOrder: trade },
        wishes: {
          ...pastWishes(trade),
          ...pastStyleAndTable(order, store),
          savedOrderId: isSavedEvent ? trade.id : null,
        },
      }),
    ...(repeats && { fromReorderTradeId: id }),
  }
  return { cart, unavailable: past.length - lines.length }
}

export const pastOrderOf = (trade: Trade, { edits = false }: PastCartRules): PastOrder => ({
  id: trade.id,
  storeId: trade.storeId,
  type: trade.type,
  lines: trade.tradeItems.map((item) => pastLineOf(item, edits)),
  mealDealIds: trade.mealDeals.map(({ id }) => id),
  meetingRoomId: trade.meetingRoomId,
  style: styleOf(trade),
  tableName: trade.tableName,
  trade,
})

/** How a past order was had; null: the outlet offers no choice. */
const styleOf = ({ takeaway }: Pick<Trade, 'takeaway'>): number | null =>
  typeof takeaway === 'boolean' ? (takeaway ? ORDER_STYLE.takeaway : ORDER_STYLE.eatIn) : null

/** What was said of a past order. The reference of its booking stays behind: each booking has its own. */
function pastWishes(order: Trade): Wishes {
  const { bookingReferenceNumber: _other, eventName, ...event } = order.eventDetails ?? {}
  const { requestedCompletionTime: time } = order
  return {
    ...noWishes(),
    notes: order.comments ?? '',
    event: { ...event, ...(eventName && { name: eventName }) },
    cutlery: order.requireCutlery ?? false,
    tip: order.tippingAmount ?? 0,
    donation: order.donationAmount ?? 0,
    day: time ? getDateString(new Date(time)) : '',
    time: time ?? null,
    place: pastPlace(order),
    address: pastAddress(order),
  }
}

/** The place of a past order. One without any waited at the counter, unless it was in a locker or was brought. */
function pastPlace(order: Trade): string {
  const { deliveryDestination, meetingRoomId, redSpotReservation, tableName, tradeAddress } = order
  const isElsewhere = redSpotReservation || tableName || tradeAddress || deliveryDestination
  return String(meetingRoomId ?? (isElsewhere ? '' : OWN_COUNTER))
}

/** The address of a past order: its text, and where it lies. */
const pastAddress = ({ deliveryDestination: position, tradeAddress }: Trade): CustomerAddress | null =>
  position || tradeAddress
    ? {
        name: '',
        description: '',
        addressLineOne: tradeAddress ?? '',
        addressLineTwo: '',
        postcode: '',
        latitude: position?.latitude ?? 0,
        longitude: position?.longitude ?? 0,
      }
    : null

/** The name of who gets a line is known only to the kitchen's text. */
function pastLineOf(item: TradeItem, isNamed: boolean): PastLine {
  const choices = (item.modifiers ?? []).map(({ id, quantity }) => ({
    modifierId: id,
    quantity: Math.trunc(quantity ?? 1),
  }))
  const recipientName = isNamed && splitDescription(item.descriptionForMerchant ?? '').recipient
  return {
    menuItemLevelId: item.menuItemLevelId,
    quantity: item.quantity,
    modifierObjects: choices.toSorted((a, b) => a.modifierId - b.modifierId),
    comments: item.comments ?? '',
    isUpsell: item.isUpsell ?? false,
    weightInGrams: item.weightInGrams ?? 0,
    ...(recipientName && { recipientName }),
  }
}
