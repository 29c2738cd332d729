import type { Store } from '../../catalogue/records/store'
import { addressReader } from '../../customer/AddressService'
import type { CustomerAddress } from '../../customer/records'
import {
  aFlag,
  aNumber,
  aText,
  aTime,
  each,
  listOf,
  recordOf,
  tableOf,
  type Reader,
} from '../../foundation/values/reader'
import { dayAt, minuteOfDay } from '../../foundation/values/days'
import { fromDateString, getDateString } from '../../foundation/values/time'
import type { EventDetails } from '../../orders/records/eventDetails'
import type { TenderChoices } from '../tenders/tenderChoices'

/** The most letters that the notes on an order may have. */
export const LONGEST_NOTES = 1000

/**
 * What somebody has said of an order beside its dishes: for the kitchen, and how they want to have and pay it. A wish
 * that is null, empty or -1 wasn't said: it is as usual. Amounts are in the lowest unit.
 */
export interface Wishes {
  /** Notes for the kitchen. */
  readonly notes: string
  readonly event: Readonly<EventDetails>
  readonly cutlery: boolean
  readonly tip: number
  readonly donation: number
  /** The event order, saved to be paid later, that this one changes. */
  readonly savedOrderId: number | null
  /** The day of the order, as `yyyy-mm-dd`; empty: the first that can be had. */
  readonly day: string
  /** The time on that day, in milliseconds since the epoch; null: as soon as possible. */
  readonly time: number | null
  /** One of `ORDER_STYLE`. */
  readonly style: number | null
  /** The id of the `Place` to which the order goes. */
  readonly place: string
  /** The id of the table, and the day on which it was chosen: nobody sits there for longer. */
  readonly table: { readonly id: number; readonly day: string } | null
  /** The address to which the order goes. That of an earlier order has no id, and may lack parts. */
  readonly address: CustomerAddress | null
  /** The addresses that there were when somebody went to add one: the order goes to the new one. */
  readonly addressesBefore: readonly string[] | null
  /** How the order is handed over at the address. */
  readonly deliveryOption: number
  /** The method that pays the rest, as `defaultPayment` names it. */
  readonly method: string
  /** The ways to pay that there were when somebody went to add a card: they mean to pay with the new one. */
  readonly methodsBefore: readonly string[] | null
  /** What everything but the method pays, as far as somebody has changed it. */
  readonly tenders: Partial<TenderChoices>
  /** The code of a voucher, or for events of a cost centre, that opens an allowance. */
  readonly voucher: string
  readonly redeemRewards: boolean
}

export const noWishes = (): Wishes => ({
  notes: '',
  event: {},
  cutlery: false,
  tip: 0,
  donation: 0,
  savedOrderId: null,
  day: '',
  time: null,
  style: null,
  place: '',
  table: null,
  address: null,
  addressesBefore: null,
  deliveryOption: -1,
  method: '',
  methodsBefore: null,
  tenders: {},
  voucher: '',
  redeemRewards: false,
})

/** Adds what was said. Whoever names only another day still eats at the same hour. */
export function withWishes(known: Wishes, said: Partial<Wishes>): Wishes {
  const all = { ...known, ...said }
  if (!said.day || said.time !== undefined || known.time === null) return all
  const time = new Date(known.time)
  if (said.day === getDateString(time)) return all
  return { ...all, time: dayAt(fromDateString(said.day, time), 0, minuteOfDay(time)).getTime() }
}

/**
 * The wish for a time. The menu shows what there is on its day, unless the day is chosen there alone. Null: as soon as
 * possible.
 */
export const timeWish = (
  time: Date | null,
  { lockDateSelection }: Pick<Store, 'lockDateSelection'>,
): Partial<Wishes> => ({
  time: time?.getTime() ?? null,
  ...(!lockDateSelection && { day: time ? getDateString(time) : '' }),
})

/** Midnight of the day that somebody has chosen; null when they have chosen none, or when it is over. */
export const chosenDay = ({ day }: Pick<Wishes, 'day'>, now: Date): Date | null =>
  day >= getDateString(now) ? fromDateString(day, now) : null

const aGift: Reader<number> = {
  read: (value) => (Number.isInteger(value) && Number(value) >= 0 ? Number(value) : undefined),
}

const aDay: Reader<string> = {
  read: (value) => (typeof value === 'string' && /^\d{4}-\d\d-\d\d$/.test(value) ? value : undefined),
}

const wishesReader = recordOf<Partial<Wishes>>({
  'notes?': aText,
  'event?': recordOf<EventDetails>({
    ...each(aText, 'name?', 'hostName?', 'bookingReferenceNumber?', 'companyCode?', 'glCode?'),
    ...each(aText, 'tableLayout?', 'billingAddress?', 'costCode?'),
    ...each(aTime, 'startTime?', 'endTime?', 'cleanUpTime?', 'orderDeliveryTime?'),
    'guestCount?': aNumber,
    'cleanUpService?': aFlag,
  }),
  'cutlery?': aFlag,
  ...each(aGift, 'tip?', 'donation?'),
  'savedOrderId?': aNumber,
  'day?': aDay,
  'time?': aTime,
  ...each(aNumber, 'style?', 'deliveryOption?'),
  'table?': recordOf<NonNullable<Wishes['table']>>({ id: aNumber, day: aText }),
  ...each(aText, 'place?', 'method?', 'voucher?'),
  'address?': addressReader,
  ...each(listOf(aText), 'addressesBefore?', 'methodsBefore?'),
  'tenders?': recordOf<Partial<TenderChoices>>({
    'allowances?': tableOf(aFlag),
    'idleCampusCards?': listOf(aNumber),
    'units?': recordOf<TenderChoices['units']>({ count: aNumber, isChosen: aFlag }),
    'badgePay?': tableOf(aGift),
    'credit?': aGift,
  }),
  'redeemRewards?': aFlag,
})

/** The wishes that the phone has kept. What can't be read, nobody has said. */
export const readWishes = (stored: unknown): Wishes => ({ ...noWishes(), ...wishesReader.read(stored) })
