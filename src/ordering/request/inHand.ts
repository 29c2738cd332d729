import { referenceFields } from '../../customer/orderReferences'
import type { OrderRecord } from './orderRecord'

/** An order of what somebody holds already: it has no time, no place, and no words for the kitchen. */
export function inHand(
  { eventDetails: _event, tableIdFinal: _table, tableIdType: _type, ...record }: OrderRecord,
  /** The code that was last looked up at a till. */
  eposQRCode: string,
): OrderRecord {
  return {
    ...record,
    ...Object.fromEntries(referenceFields.map((field) => [field, null])),
    requestedCompletionTime: null,
    requestedCompletionHour: null,
    requestedCompletionMinute: null,
    tableId: null,
    meetingRoomId: null,
    redspotLockerReservation: null,
    selectedDeliveryOption: -1,
    comments: '',
    requireCutlery: false,
    eposQRCode,
  }
}
