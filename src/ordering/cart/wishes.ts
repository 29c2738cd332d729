import { aFlag, aNumber, aText, aTime, each, recordOf, type Reader } from '../../foundation/values/reader'
import { fromDateString, getDateString } from '../../foundation/values/time'
import type { EventDetails } from '../../orders/records/eventDetails'

/** Of the words for the kitchen. */
export const MOST_LETTERS = 1000

/** What somebody has said of an order beside its dishes. Amounts are in the lowest unit. */
export interface Wishes {
  /** For the kitchen. */
  readonly notes: string
  readonly event: Readonly<EventDetails>
  readonly cutlery: boolean
  readonly tip: number
  readonly donation: number
  /** The event order, saved to be paid later, that this one changes. */
  readonly savedOrderId: number | null
  /** For which it is, as `yyyy-mm-dd`; empty: the first that can be had. */
  readonly day: string
}

export const noWishes = (): Wishes => ({
  notes: '',
  event: {},
  cutlery: false,
  tip: 0,
  donation: 0,
  savedOrderId: null,
  day: '',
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
})

/** What the phone has kept of them. Whatever can't be read, nobody has said. */
export const readWishes = (stored: unknown): Wishes => ({ ...noWishes(), ...wishesReader.read(stored) })
