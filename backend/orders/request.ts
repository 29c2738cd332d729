import type { PricingRequest } from '../pricing/priceBasket'

/** An order as phones send it. Any field may be missing: it comes from outside. */
export interface OrderRequest extends PricingRequest {
  storeId?: number
  /** Name of the attempt to order: a retry of the same order carries it again. */
  uuid?: string
  /** Name of the attempt for an order that was queued without a network. */
  offlineId?: string
  requestedCompletionTime?: number
  meetingRoomId?: number | string | null
  tableId?: number | null
  redspotLockerReservation?: RedspotReservation | null
  destinationDeliveryAddressOne?: string
  destinationPostcode?: string
  destinationLatitude?: number
  destinationLongitude?: number
  requireCutlery?: boolean
  /** Code of the till that has rung it up; empty: none has. */
  eposQRCode?: string
  anonymousName?: string
  comments?: string
  eventDetails?: Record<string, unknown>
  previousTradeId?: number | null
  /** Amount paid for the order that this one replaces. It pays for this one, too: the others pay what comes on top. */
  amountAlreadyPaid?: number
  /** Card or phone's wallet that pays what is left; empty when nothing is. */
  token?: string | null
  paymentChargeId?: string | null
  customerCredit?: number
  /** Amounts that allowances pay, by their ids. */
  creditAllowanceMap?: Record<string, number>
  useTesselWallet?: boolean
  tesselWalletTenderIds?: number[]
  /** Units that a purse spends, where it counts in units. */
  tesselWalletsMap?: Record<string, number>
  useBadgePay?: boolean
  badgePayDetails?: { storePaymentTenderId: number; amount: number }[]
  /** Amounts taken before the order was sent, such as from a gift card, by the transaction. */
  paymentChargeMap?: Record<string, number> | null
  tippingAmount?: number
  donationAmount?: number
}

export interface RedspotReservation {
  redspotLocationCode: string
  redspotLockerId: number
  redspotTimeSlotId: number | null
}
