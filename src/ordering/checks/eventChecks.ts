import type { EventFormFlags, Store } from '../../catalogue/records/store'
import { LEDGER_CODES } from '../../foundation/settings/clients/orders'
import type { TextKey } from '../../foundation/texts/keys'
import type { EventDetails } from '../../orders/records/eventDetails'

type Mandatory = Extract<keyof EventFormFlags, `is${string}`>

export const NO_BILLING_ADDRESS: TextKey = 'PLEASE_PROVIDE_A_BILLING_ADDRESS'

/** What a store may have to know of an event, in the order in which it is asked for. */
const fields: readonly [flag: Mandatory, field: keyof EventDetails, request: TextKey][] = [
  ['isHostNameMandatory', 'hostName', 'PLEASE_PROVIDE_A_HOST_NAME'],
  ['isEventNameMandatory', 'name', 'PLEASE_PROVIDE_AN_EVENT_NAME'],
  ['isGuestCountMandatory', 'guestCount', 'PLEASE_PROVIDE_A_GUEST_COUNT'],
  ['isStartTimeMandatory', 'startTime', 'PLEASE_PROVIDE_A_START_TIME'],
  ['isEndTimeMandatory', 'endTime', 'PLEASE_PROVIDE_AN_END_TIME'],
  [
    'isBookingReferenceNumberMandatory',
    'bookingReferenceNumber',
    'PLEASE_PROVIDE_A_BOOKING_REFERENCE_NUMBER',
  ],
  ['isCompanyCodeMandatory', 'companyCode', 'PLEASE_PROVIDE_A_COMPANY_CODE'],
  ['isGlCodeMandatory', 'glCode', 'PLEASE_PROVIDE_A_GL_CODE'],
  ['isOrderDeliveryTimeMandatory', 'orderDeliveryTime', 'PLEASE_PROVIDE_AN_ORDER_DELIVERY_TIME'],
  ['isCleanUpTimeMandatory', 'cleanUpTime', 'PLEASE_PROVIDE_A_CLEAN_UP_TIME'],
  ['isTableLayoutMandatory', 'tableLayout', 'PLEASE_PROVIDE_A_TABLE_LAYOUT'],
  ['isBillingAddressMandatory', 'billingAddress', NO_BILLING_ADDRESS],
  ['isCostCodeMandatory', 'costCode', 'PLEASE_PROVIDE_A_COST_CODE'],
]

/** A detail of an event that the store has to know, or can't take as it is. */
interface WantedDetail {
  name: keyof EventDetails
  request: TextKey
}

/** What the store still has to know of an event; null: nothing. */
export function missingOfEvent(
  event: EventDetails,
  store: Store,
  time: number,
  ledger = LEDGER_CODES,
): WantedDetail | null {
  for (const [flag, name, request] of fields) {
    if (store[flag] && !event[name] && event[name] !== '') return { name, request }
    if (name === 'glCode' && !isKnownCode(event, store, ledger))
      return { name, request: 'GL_CODE_IS_NOT_VALID' }
  }
  const { startTime = time, endTime = time } = event
  if (store.hasStartTime && startTime > time) return { name: 'startTime', request: BEGINS_LATE }
  return store.hasEndTime && endTime < time ? { name: 'endTime', request: ENDS_EARLY } : null
}

const BEGINS_LATE: TextKey = 'PLEASE_PROVIDE_A_VALID_START_TIME_BEFORE_COLLECTION_TIME'
const ENDS_EARLY: TextKey = 'PLEASE_PROVIDE_A_VALID_END_TIME_AFTER_COLLECTION_TIME'

const isKnownCode = ({ glCode }: EventDetails, store: Store, ledger: typeof LEDGER_CODES): boolean =>
  !store.hasGlCode ||
  glCode === undefined ||
  !ledger.stores.includes(store.id) ||
  ledger.codes.includes(glCode)
