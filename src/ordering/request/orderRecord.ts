/*
 * Builds the record of an order from the draft, the basket and the split of the bill.
 * `orderRecord` merges three groups of fields, the references, the place from `placeOf` and the
 * payment shares from `sharesOf`, and then adds the rest itself. Nothing is stored or sent here,
 * so the result depends on what is passed in and on the time zone of the device.
 */
import type { Store } from '../../catalogue/records/store'
import type { Customer } from '../../customer/customer'
import { handleInput } from '../../foundation/http/handleInput'
import type { ScannedPlace } from '../../foundation/navigation/PendingLinkService'
import type { Cart } from '../cart/noCart'
import { badgePayIdOf } from '../tenders/badgePayId'
import type { BadgePayWallet } from '../tenders/purses'
import { earlierPayment } from '../tenders/earlierPayment'
import type { Split } from '../tenders/splitBill'
import { orderedEvent } from './orderedEvent'
import type { OrderDraft } from './orderDraft'
import { goesToAddress, isAtTable, tradeTypeOf } from './orderKind'
import type { BadgePayDetail, TakenPayment, TradeRequest } from './tradeRequest'

/** The order without what is known only once somebody has paid. */
export type OrderRecord = Omit<TradeRequest, keyof TakenPayment | 'uuid'>

/** All that makes an order. */
export interface ChosenOrder {
  /** The draft, whose time is known. */
  draft: OrderDraft
  store: Store
  cart: Cart
  /**
   * The amounts are already worked out here; `sharesOf` and `badgeDetails` only put them into the
   * fields of the request.
   */
  split: Split
  badges: readonly BadgePayWallet[]
  customer: Pick<Customer, 'id' | 'employeeIdentifier'> | null
  isKioskTablet: boolean
  /** The place whose code has opened the app. */
  link: ScannedPlace
}

/**
 * The three spreads come first, so a field written out below them wins over one of the same name.
 * Deal ids are left out altogether when there are none, because spreading a length of 0 adds
 * nothing.
 */
export function orderRecord(order: ChosenOrder): OrderRecord {
  const { cart, draft, isKioskTablet, link, store } = order
  const { costCentre, guest, references, sentVoucher } = draft
  const { wishes } = cart
  // The time should be known by now; a null would become 0, the start of the epoch.
  const time = draft.time ?? 0
  // Hour and minute are read in the time zone of the device, while `requestedCompletionTime` is
  // the same moment in milliseconds.
  const clock = new Date(time)
  // Undefined unless the basket changes an earlier order; `previousTradeId` is then null.
  const replaced = cart.editOrderDetails?.originalOrder
  return {
    ...references,
    ...placeOf(order),
    ...sharesOf(order),
    storeId: store.id,
    cart: cart.lines,
    ...(cart.mealDealIds.length && { mealDealIds: cart.mealDealIds }),
    type: tradeTypeOf(store, draft.orderType),
    style: draft.style,
    delayInMillis: 0,
    requestedCompletionTime: time,
    requestedCompletionHour: clock.getHours(),
    requestedCompletionMinute: clock.getMinutes(),
    costCentre: costCentre.text,
    accountNumber: costCentre.accountNumber,
    requireCutlery: wishes.cutlery,
    comments: handleInput(wishes.notes).trim(),
    orderSpecialInstructions: '',
    selectedSubstitutionOption: draft.substitutionOption,
    eventDetails: orderedEvent(wishes.event, store, time),
    anonymousName: guest.name,
    anonymousEmail: guest.email,
    logAnonymousTrade: isKioskTablet,
    fromReorderTradeId: cart.fromReorderTradeId,
    previousTradeId: replaced?.id ?? null,
    amountAlreadyPaid: earlierPayment(replaced, wishes.savedOrderId !== null).amount,
    eposQRCode: cart.eposQRCode,
    // After a wrong code, the voucher from before still pays.
    couponId: wishes.voucher || sentVoucher,
    redeemRewards: wishes.redeemRewards,
    donationAmount: wishes.donation,
    tippingAmount: wishes.tip,
    tableIdFinal: link.tableIdFinal,
    tableIdType: link.tableIdType,
  }
}

/**
 * Table service rules out both collection point and locker, and a locker rules out the point, so
 * at most one of the three is sent. The address fields are missing, not null, where the order
 * doesn't go to an address.
 */
function placeOf({ draft, store }: ChosenOrder) {
  const { address, deliveryOption, locker, point, table } = draft.place
  const isServed = isAtTable(store, draft)
  // Both at 0 means unknown, and neither is sent. A single 0 is a real position: latitude 51.5
  // with longitude 0 is sent as it is.
  const { destinationLatitude, destinationLongitude } = address
  return {
    tableId: (isServed && table?.id) || null,
    meetingRoomId: isServed || locker ? null : (point?.id ?? null),
    redspotLockerReservation: isServed ? null : locker,
    deliveryQuoteId: null,
    selectedDeliveryOption: deliveryOption,
    ...(goesToAddress(store, draft) && {
      destinationDeliveryAddressOne: address.addressLineOne,
      destinationDeliveryAddressTwo: address.addressLineTwo,
      destinationPostcode: address.postcode,
      deliveryInstructions: address.deliveryInstructions,
      apartmentNumber: address.flatNumber,
      ...((destinationLatitude || destinationLongitude) && { destinationLatitude, destinationLongitude }),
    }),
  }
}

/** A purse that counts in money may pay as much as it likes: the backend works its share out itself. */
const ANY_AMOUNT = 100_000

/**
 * Puts credit, allowances, campus card purses and badges side by side. `creditAllowanceId` has
 * room for the first chosen allowance only, while the limit and the map are taken from the split
 * as they are.
 */
function sharesOf(order: ChosenOrder) {
  const { allowances, campusCards, credit } = order.split
  const purses = campusCards.shares.map(({ purse }) => purse)
  // This one count goes to every purse that counts in units. With a count of 2, a unit purse 7 and
  // a money purse 9 give the map { 7: 2, 9: 100000 }.
  const { count } = order.draft.tenders.units
  const badgePayDetails = badgeDetails(order)
  return {
    customerCredit: credit.amount,
    creditAllowanceId: allowances.chosen[0]?.allowanceId ?? null,
    creditAllowanceLimit: allowances.totalAllowanceRedeemed,
    creditAllowanceMap: allowances.creditAllowanceMap,
    useTesselWallet: purses.length > 0,
    useTesselDatabaseIds: true as const,
    tesselWalletTenderIds: purses.map(({ databaseId }) => databaseId),
    tesselWalletsMap: Object.fromEntries(
      purses.map(({ databaseId, isTypeUnits }) => [databaseId, isTypeUnits ? count : ANY_AMOUNT]),
    ),
    useBadgePay: badgePayDetails.length > 0,
    badgePayDetails,
  }
}

/**
 * A badge without an amount in the split, or with 0, is left out, as `flatMap` drops the empty
 * array. `useBadgePay` therefore turns true only if some badge really pays.
 */
function badgeDetails({ badges, customer, split, store }: ChosenOrder): BadgePayDetail[] {
  return badges.flatMap((badge) => {
    const { storePaymentTenderId } = badge
    const amount = split.badgePay[storePaymentTenderId]
    const badgePayId = badgePayIdOf(badge, store.linkedStorePaymentTenders, customer)
    return amount ? { amount, badgePayId, storePaymentTenderId } : []
  })
}
