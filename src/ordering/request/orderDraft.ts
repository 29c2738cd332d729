import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { MeetingRoom, Store, StoreTable } from '../../catalogue/records/store'
import { noReferences, type OrderReferences } from '../../customer/orderReferences'
import { firstChoices, type TenderChoices } from '../tenders/tenderChoices'

/** A locker of an outside operator, kept for a time slot. */
export interface RedspotLockerReservation {
  redspotLocationCode: string
  redspotLockerId: number
  /** Id of the locker's slot; null until that of the chosen time is known. */
  redspotTimeSlotId: number | null
}

export interface DeliveryData {
  flatNumber: string
  addressLineOne: string
  addressLineTwo: string
  postcode: string
  deliveryInstructions: string
  /** 0: nobody knows where it is. */
  destinationLatitude: number
  destinationLongitude: number
}

/** Where the order goes. */
interface OrderPlace {
  /** The collection point; null: the store's own counter, an address, or nothing yet. */
  point: MeetingRoom | null
  locker: RedspotLockerReservation | null
  table: StoreTable | null
  address: DeliveryData
  /** -1: the store offers none. */
  deliveryOption: number
}

/**
 * How an order is had and paid, for as long as its screen is there. Each controller fills its part: with what somebody has
 * chosen, which stays with the basket (`Wishes`), or else with what is usual. Times are milliseconds since the epoch.
 */
export interface OrderDraft {
  /** One of `ORDER_TYPE`, as the screen counts it: what is prepared on arrival is ordered ahead here. */
  orderType: number
  /** One of `ORDER_STYLE`. */
  style: number
  /** When the order is wanted; null: nobody knows yet. */
  time: number | null
  place: OrderPlace
  costCentre: { text: string | null; accountNumber: string | null }
  /** The code of a voucher or cost centre that was sent last from this screen, whatever the answer. */
  sentVoucher: string
  references: OrderReferences
  tenders: TenderChoices
  substitutionOption: number
  /** The person who orders at a kiosk. */
  guest: { name: string; email: string }
}

export const noAddress = (): DeliveryData => ({
  flatNumber: '',
  addressLineOne: '',
  addressLineTwo: '',
  postcode: '',
  deliveryInstructions: '',
  destinationLatitude: 0,
  destinationLongitude: 0,
})

/** Robots also wait at the store: one is sent only to those who have come for delivery, or ask for it. */
export function firstStyle(
  { kiwiBot, takeawaySetting }: Pick<Store, 'kiwiBot' | 'takeawaySetting'>,
  orderType: number,
): number {
  if (kiwiBot && orderType === ORDER_TYPE.delivery) return ORDER_STYLE.delivery
  return kiwiBot || takeawaySetting < 0 ? ORDER_STYLE.takeaway : takeawaySetting
}

/** The draft before anybody has chosen anything at the store. */
export function newDraft(
  store: Pick<Store, 'kiwiBot' | 'paymentSetting' | 'takeawaySetting'>,
  orderType: number,
  known: Partial<OrderDraft> = {},
): OrderDraft {
  return {
    orderType,
    style: firstStyle(store, orderType),
    time: null,
    place: { point: null, locker: null, table: null, address: noAddress(), deliveryOption: -1 },
    costCentre: { text: null, accountNumber: null },
    sentVoucher: '',
    references: noReferences(),
    tenders: firstChoices(store),
    substitutionOption: -1,
    guest: { name: '', email: '' },
    ...known,
  }
}
