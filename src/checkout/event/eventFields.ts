/*
 * Decides which details of an event a store's form asks for, driven by a table that ties pairs of
 * store flags to fields. The flags' names are put together from the table's first column, and the
 * types make sure that each such name exists. The same rules tell whether a store demands any
 * details at all.
 */
import type { EventFormFlags, Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'
import type { EventDetails } from '../../orders/records/eventDetails'

/**
 * Strips `has` from the names of the flags: `hasHostName` gives `HostName`. Other names fall away
 * as never.
 */
type Flag = keyof EventFormFlags extends infer Name
  ? Name extends `has${infer Field}`
    ? Field
    : never
  : never

export interface EventField {
  name: keyof EventDetails
  label: TextKey
  kind: 'text' | 'time' | 'count' | 'toggle' | 'layout'
  isRequired: boolean
}

type Row = [flag: Flag, name: EventField['name'], label: TextKey, kind: EventField['kind']]

/**
 * The order of the rows is the order of the fields in the form.
 */
const rows: readonly Row[] = [
  ['HostName', 'hostName', 'HOST_NAME', 'text'],
  ['EventName', 'name', 'EVENT_NAME', 'text'],
  ['StartTime', 'startTime', 'EVENT_START_TIME', 'time'],
  ['EndTime', 'endTime', 'EVENT_END_TIME', 'time'],
  ['GuestCount', 'guestCount', 'GUEST_COUNT', 'count'],
  ['CleanUpService', 'cleanUpService', 'CLEAN_UP_SERVICE', 'toggle'],
  ['CleanUpTime', 'cleanUpTime', 'CLEAN_UP_TIME', 'time'],
  ['TableLayout', 'tableLayout', 'TABLE_LAYOUT', 'layout'],
  ['BookingReferenceNumber', 'bookingReferenceNumber', 'BOOKING_REFERENCE', 'text'],
  ['CompanyCode', 'companyCode', 'COMPANY_CODE', 'text'],
  ['GlCode', 'glCode', 'GL_CODE', 'text'],
  ['BillingAddress', 'billingAddress', 'BILLING_ADDRESS', 'text'],
  ['CostCode', 'costCode', 'COST_CODE', 'text'],
]

/** What the store wants to know of an event. A mandatory field shows even if the store doesn't offer it. */
export const eventFields = (store: EventFormFlags, { cleanUpService }: EventDetails): EventField[] =>
  rows.flatMap(([flag, name, label, kind]) => {
    const isRequired = store[`is${flag}Mandatory`]
    // A time to clean up is offered only once the service is wanted; a mandatory one shows
    // regardless.
    const isOffered = store[`has${flag}`] && (name !== 'cleanUpTime' || !!cleanUpService)
    return isRequired || isOffered ? [{ name, label, kind, isRequired }] : []
  })

/**
 * An empty event will do, since whether a field is required depends on the store alone.
 */
export const needsDetails = (store: Store): boolean =>
  store.hasHospitality && eventFields(store, {}).some(({ isRequired }) => isRequired)

/** How tables can stand. The ids go to the kitchen, in English. */
export const tableLayouts: readonly { id: string; name: TextKey }[] = [
  { id: 'Auditorium/theater style', name: 'AUDITORIUM_STYLE' },
  { id: 'Banquet', name: 'BANQUET' },
  { id: 'Boardroom', name: 'BOARDROOM' },
  { id: 'Classroom', name: 'CLASSROOM' },
  { id: 'Cocktail', name: 'COCKTAIL' },
  { id: 'Hollow square', name: 'HOLLOW_SQUARE' },
  { id: 'Reception', name: 'RECEPTION' },
  { id: 'U-shape', name: 'U_SHAPE' },
]
