/*
 * Turns what the backend sends for an order into a record with known types, one reader for each
 * nested part and `tradeReader` on top. A key that ends in `?` is optional: when its value can't
 * be read, the key is left out and the rest of the record stays. A key without it must yield a
 * value, so its reader either has a fallback, such as 0 for an amount, or the record around it is
 * lost. Numbers that arrive as text, and text that arrives as numbers, are converted.
 */
import {
  aFlag,
  anAmount,
  anId,
  aNumber,
  aText,
  aTime,
  aWord,
  each,
  listOf,
  recordOf,
  tableOf,
} from '../../foundation/values/reader'
import type { Position } from '../../platform/platform'
import type { DeliveryDriver, DeliveryJob, DeliveryProgress } from '../records/delivery'
import type {
  PlacedEvent,
  TradeItem,
  TradeLocker,
  TradeMealDeal,
  TradeModifier,
  TradeReservation,
} from '../records/trade'
import type { ReceivedTrade } from './completeTrade'

/** Lines show, whatever they lack: people have ordered them. */
const lineReader = recordOf<TradeItem>({
  id: anId,
  description: aText,
  quantity: { ...aNumber, nothing: () => 1 },
  ...each(anAmount, 'menuItemLevelId', 'price'),
  'weightInGrams?': aNumber,
  ...each(aText, 'descriptionForMerchant?', 'comments?', 'collectionPointName?'),
  'modifiers?': listOf(
    recordOf<TradeModifier>({ id: anId, 'quantity?': aNumber, ...each(aText, 'name?', 'description?') }),
  ),
  'concurrentLoyaltyPointsAwarded?': listOf(
    recordOf<{ id: number; pointsGained: number; rewardsGained: number }>({
      id: anId,
      ...each(anAmount, 'pointsGained', 'rewardsGained'),
    }),
  ),
  'concurrentLoyaltyRewardsRedeemed?': listOf(
    recordOf<{ id: number; quantity: number; amountDiscounted: number }>({ id: anId }),
  ),
})

/**
 * A deal keeps its place in the order with gaps in it: a null price becomes 0 and null items
 * become an empty list, so code that goes through the items needs no check.
 */
const dealReader = recordOf<TradeMealDeal>({
  id: anId,
  name: aText,
  price: anAmount,
  items: listOf(recordOf<{ name?: string | null }>({ 'name?': aText })),
})

/**
 * `isOrderActive` depends on what is left out here. A finished delivery whose job has no
 * `provider` is over, while one with a provider but no `delivery` can still go on. The driver's
 * coordinates are optional one by one, so a driver with just a name is kept.
 */
const jobReader = recordOf<DeliveryJob>({
  'provider?': aText,
  'state?': aNumber,
  'delivery?': recordOf<DeliveryProgress>({
    'state?': aNumber,
    'driver?': recordOf<DeliveryDriver>({
      ...each(aText, 'name?', 'phone?'),
      ...each(aNumber, 'latitude?', 'longitude?'),
    }),
    ...each(aTime, 'stuartEtaToDestination?', 'stuartTwoEtaToDestination?', 'quorvoEtaToDestination?'),
    ...each(aTime, 'postmatesDropoffEta?', 'dropoffDeadline?', 'dropoffEta?'),
  }),
})

/**
 * Codes are text even when they arrive as numbers: 4417 becomes `'4417'`. `tradeItemId` goes the
 * other way, from `'1'` to 1, which gives it the same type as the `id` of a line and lets the two
 * be compared.
 */
const lockerReader = recordOf<TradeLocker>({
  ...each(aText, 'penguinLockerId?', 'lockerName?', 'pickingCode?'),
  'tradeItemId?': aNumber,
})

/**
 * Each field is optional, so one that can't be read costs the event nothing else.
 */
const eventReader = recordOf<PlacedEvent>({
  ...each(aText, 'name?', 'eventName?', 'hostName?', 'tableLayout?', 'billingAddress?'),
  ...each(aText, 'bookingReferenceNumber?', 'companyCode?', 'glCode?', 'costCode?'),
  ...each(aTime, 'startTime?', 'endTime?', 'orderDeliveryTime?', 'cleanUpTime?'),
  'guestCount?': aNumber,
  'cleanUpService?': aFlag,
})

/** An order. One with a time that can't be read shows without it. */
export const tradeReader = recordOf<ReceivedTrade & { id: number }>({
  id: anId,
  ...each(aNumber, 'storeId?', 'type?', 'state?', 'rating?', 'customerRating?'),
  ...each(aTime, 'submitTime?', 'requestedCompletionTime?', 'actualCompletionTime?', 'responseTime?'),
  ...each(aTime, 'currentTime?', 'jwoShoppingEndTime?'),
  ...each(aText, 'tableName?', 'tradeAddress?', 'comments?', 'customerFirstName?', 'customerLastName?'),
  ...each(aText, 'currency?', 'allowanceName?', 'cardBrand?', 'last4?', 'tesselTenderList?'),
  ...each(aText, 'meetingRoomsName?', 'aifiOrderId?', 'jwoShoppingTripId?', 'costCentre?', 'accountNumber?'),
  ...each(aNumber, 'totalMerchandiseValue?', 'amountCharged?', 'amountChargedToCustomer?', 'credit?'),
  ...each(aNumber, 'amountChargedToAllowance?', 'amountChargedToCustomerForDelivery?'),
  ...each(aNumber, 'totalTaxAddedToBasketSubtotal?', 'tippingAmount?', 'donationAmount?'),
  ...each(aNumber, 'amountDiscountedFromPromotions?', 'amountDiscountedFromMealDeals?'),
  ...each(aNumber, 'amountChargedToRecycleDeposit?', 'amountRefundedToRecycleDeposit?'),
  ...each(aNumber, 'amountChargedToCateringDeposit?', 'amountRefundedToCateringDeposit?'),
  ...each(aNumber, 'amountRefunded?', 'amountRefundedToAllowance?', 'amountRefundedToCredit?'),
  ...each(aNumber, 'amountChargedToStore?', 'amountChargedToQuorvo?'),
  ...each(aNumber, 'loyaltyPointsAwarded?', 'calories?'),
  ...each(aNumber, 'requestedCompletionHour?', 'requestedCompletionMinute?'),
  'orderCallNumber?': aText,
  'firestoreId?': aWord,
  'deliveryDestination?': recordOf<Position>(each(aNumber, 'latitude', 'longitude')),
  'lockerInfo?': recordOf<NonNullable<ReceivedTrade['lockerInfo']>>({
    'pickingCode?': aText,
    'lockerDataArray?': listOf(lockerReader),
  }),
  'tradeItems?': listOf(lineReader),
  'mealDeals?': listOf(dealReader),
  'mealDealTradeItemIdQuantities?': tableOf(aNumber),
  'deliveryJob?': jobReader,
  'eventDetails?': eventReader,
  'redSpotReservation?': recordOf<TradeReservation>(each(aText, 'openedSlot?', 'lockerName?', 'staffCode?')),
})

/**
 * Reads orders one by one: an entry that is null is left out and doesn't spoil its neighbours.
 */
export const tradesReader = listOf(tradeReader)
