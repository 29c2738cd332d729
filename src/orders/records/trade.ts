import type { MeetingRoom, Store } from '../../catalogue/records/store'
import type { EventDetails } from './eventDetails'
import type { DeliveryJob } from './delivery'

/**
 * A placed order. Money is in the lowest unit of its currency, times are milliseconds since the epoch. Fields that
 * `completeTrade` doesn't fill may be missing.
 */
export interface Trade extends TradePlace, TradeTimes, TradeMoney, TradeExtras {
  id: number
  storeId: number
  /** One of `ORDER_TYPE`. */
  type: number
  /** See `ORDER_STATE`. */
  state: number
  /** True: as soon as possible, and the store accepts it live. False: for a chosen later time. */
  realTime?: boolean | null
  /** Names the live document where it isn't the order's own id. */
  firestoreId?: string | number | null
  tradeItems: TradeItem[]
  mealDeals: TradeMealDeal[]
  /** How many units of a line belong to meal deals, by the line's id. */
  mealDealTradeItemIdQuantities: Record<string, number>
  /** Above 0: the stars given. -1: the customer closed the question. */
  customerRating?: number | null
}

type Sent<Fields> = { [K in keyof Fields]?: Fields[K] | null }

type TradeTimes = Sent<{
  submitTime: number
  requestedCompletionTime: number
  actualCompletionTime: number
  /** When the store accepted the order. */
  responseTime: number
  /** The server's clock when it sent this record. */
  currentTime: number
  /** Hour for which the order was placed. Only office collections have it. */
  requestedCompletionHour: number
  requestedCompletionMinute: number
}>

type TradePlace = Sent<{
  costCentre: string
  accountNumber: string
  meetingRoomId: number | string
  /** The name of the collection point. */
  meetingRoomsName: string
  tableName: string
  tradeAddress: string
  deliveryDestination: { latitude: number; longitude: number }
  redSpotReservation: TradeReservation
  lockerInfo: { pickingCode?: string | null; lockerDataArray?: TradeLocker[] | null }
  deliveryJob: DeliveryJob
  /** 10 ends the tracking of a delivery that is done. */
  deliveryState: number
  deliveryQuote: { quorvoEtaToDestination?: number | null }
}> & {
  store?: Pick<Store, 'id' | 'meetingRooms'> & Partial<Store>
  /** The collection point; null: the store doesn't know it. */
  meetingRoom?: MeetingRoom | null
}

/** A locker that opens for one order. */
export interface TradeReservation {
  openedSlot?: string | null
  lockerName?: string | null
  /** The code with which the kitchen opens the locker. */
  staffCode?: string | null
}

export interface TradeLocker {
  penguinLockerId?: number | string | null
  lockerName?: string | null
  pickingCode?: string | null
  tradeItemId?: number | null
}

type TradeMoney = Sent<
  Record<
    | 'totalMerchandiseValue'
    /** The whole with tip and donation, before allowance and credit. */
    | 'amountCharged'
    | 'amountChargedToCustomer'
    | 'amountChargedToAllowance'
    | 'amountChargedToCostCentre'
    | 'credit'
    | 'amountChargedToCustomerForDelivery'
    | 'tippingAmount'
    | 'donationAmount'
    | 'totalTaxAddedToBasketSubtotal'
    /** All discounts, those of meal deals included. */
    | 'amountDiscountedFromPromotions'
    | 'amountDiscountedFromMealDeals'
    /** The discount for paying with a campus card. */
    | 'amountDiscountedFromTessel'
    | `amount${'Charged' | 'Refunded'}To${'Recycle' | 'Catering'}Deposit`
    | 'amountRefunded'
    | 'amountRefundedToAllowance'
    | 'amountRefundedToCredit'
    | 'amountChargedToStore'
    | 'amountChargedToQuorvo',
    number
  > & {
    /** Lower-case ISO code. */
    currency: string
    allowanceName: string
    cardBrand: string
    last4: string
    tesselTenderList: string
  }
>

type TradeExtras = Sent<{
  /** What the counter calls. */
  orderCallNumber: string | number
  aifiOrderId: string
  sandbox: boolean
  comments: string
  requireCutlery: boolean
  takeaway: boolean
  customerFirstName: string
  customerLastName: string
  eventDetails: PlacedEvent
  /** Kilocalories. */
  calories: number
  loyaltyPointsAwarded: number
  loyaltyRewards: number
  rating: number
  allowEdit: boolean
  jwoShoppingTripId: string
  jwoShoppingEndTime: number
}>

/** An event, whose name has another word at some backends. */
export interface PlacedEvent extends EventDetails {
  eventName?: string
}

export interface TradeModifier {
  id: number
  name?: string | null
  /** Text as the kitchen reads it. */
  description?: string | null
  quantity?: number | null
}

type LineDetails = Sent<{
  descriptionForMerchant: string
  modifiers: TradeModifier[]
  comments: string
  isUpsell: boolean
  weightInGrams: number
  collectionPointName: string
  concurrentLoyaltyPointsAwarded: { id: number; pointsGained: number; rewardsGained: number }[]
  concurrentLoyaltyRewardsRedeemed: { id: number; quantity: number; amountDiscounted: number }[]
}>

export interface TradeItem extends LineDetails {
  id: number
  /** Whoever shows the line looks it up in the menus, which are built only when they are needed. */
  menuItemLevelId: number
  /** The quantity, a blank, and the item's text with its choices. */
  description: string
  quantity: number
  price: number
}

export interface TradeMealDeal {
  id: number
  name: string
  price: number
  /** `splitDescription` reads their names. */
  items: { name?: string | null }[]
}
