import { referenceFields } from '../../customer/orderReferences'
import type { OrderRecord } from './orderRecord'

const unneeded = [
  'requestedCompletionTime',
  'requestedCompletionHour',
  'requestedCompletionMinute',
  'tableId',
  'meetingRoomId',
  'redspotLockerReservation',
  'destinationDeliveryAddressOne',
  'destinationDeliveryAddressTwo',
  'destinationPostcode',
  'deliveryInstructions',
  'apartmentNumber',
  'costCentre',
  'accountNumber',
  'orderSpecialInstructions',
  'selectedSubstitutionOption',
  'previousTradeId',
  'amountAlreadyPaid',
] satisfies (keyof OrderRecord)[]

/** An order of what somebody holds already: it has no time, no place, and no words for the kitchen. */
export function inHand(
  { eventDetails: _event, tableIdFinal: _table, tableIdType: _type, ...record }: OrderRecord,
  /** The code that was last looked up at a till. */
  eposQRCode: string,
): OrderRecord {
  return {
    ...record,
    ...Object.fromEntries([...referenceFields, ...unneeded].map((field) => [field, null])),
    selectedDeliveryOption: -1,
    comments: '',
    requireCutlery: false,
    eposQRCode,
  }
}
