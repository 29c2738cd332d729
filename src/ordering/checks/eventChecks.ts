import type { EventFormFlags, Store } from '../../catalogue/records/store'
import { LEDGER_CODES } from '../../foundation/settings/clients/orders'
import type { TextKey } from '../../foundation/texts/keys'
import type { EventDetails } from '../../orders/records/eventDetails'

type Mandatory = Extract<keyof EventFormFlags, `is${string}`>

export const NO_BILLING_ADDRESS = 'Please provide a billing address'

/** In the order in which they are asked for. */
const fields: readonly [flag: Mandatory, field: keyof EventDetails, request: string][] = [
  ['isHostNameMandatory', 'hostName', 'Please provide a host name'],
  ['isEventNameMandatory', 'name', 'Please provide an event name'],
  ['isGuestCountMandatory', 'guestCount', 'Please provide a guest count'],
  ['isStartTimeMandatory', 'startTime', 'Please provide a start time'],
  ['isEndTimeMandatory', 'endTime', 'Please provide an end time'],
  [
    'isBookingReferenceNumberMandatory',
    'bookingReferenceNumber',
    'Please provide a booking reference number',
  ],
  ['isCompanyCodeMandatory', 'companyCode', 'Please provide a company code'],
  ['isGlCodeMandatory', 'glCode', 'Please provide a GL code'],
  ['isOrderDeliveryTimeMandatory', 'orderDeliveryTime', 'Please provide an order delivery time'],
  ['isCleanUpTimeMandatory', 'cleanUpTime', 'Please provide a clean up time'],
  ['isTableLayoutMandatory', 'tableLayout', 'Please provide a table layout'],
  ['isBillingAddressMandatory', 'billingAddress', NO_BILLING_ADDRESS],
  ['isCostCodeMandatory', 'costCode', 'Please provide a cost code'],
]

/** What the store still has to know of an event, in English or as a text key; null: nothing. */
export function missingOfEvent(
  event: EventDetails,
  store: Store,
  time: number,
  ledger = LEDGER_CODES,
): string | null {
  for (const [flag, field, request] of fields) {
    if (store[flag] && !event[field]) return request
    if (field === 'glCode' && !isKnownCode(event, store, ledger))
      return 'GL code is not valid. Please try again'
  }
  const { startTime = time, endTime = time } = event
  if (store.hasStartTime && startTime > time) return BEGINS_LATE
  return store.hasEndTime && endTime < time ? ENDS_EARLY : null
}

const BEGINS_LATE: TextKey = 'PLEASE_PROVIDE_A_VALID_START_TIME_BEFORE_COLLECTION_TIME'
const ENDS_EARLY: TextKey = 'PLEASE_PROVIDE_A_VALID_END_TIME_AFTER_COLLECTION_TIME'

const isKnownCode = ({ glCode }: EventDetails, store: Store, ledger: typeof LEDGER_CODES): boolean =>
  !store.hasGlCode || !glCode || !ledger.stores.includes(store.id) || ledger.codes.includes(glCode)
