import type { PricingRequest } from '../pricing/priceBasket'

/** An order as phones send it. Any field may be missing: it comes from outside. */
export interface OrderRequest extends PricingRequest {
  storeId?: number
  /** Names one attempt to order: a retry of the same order carries it again. */
  uuid?: string
  /** The same for an order that was queued without a network. */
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
  /** Of the till that has rung it up; empty: none has. */
  eposQRCode?: string
  anonymousName?: string
  comments?: string
  eventDetails?: Record<string, unknown>
  previousTradeId?: number | null
  /** Above 0: what was paid for that order pays on, and what the others are to pay comes on top. */
  amountAlreadyPaid?: number
  /** How the card pays what is left; empty when nothing is. */
  token?: string | null
  paymentChargeId?: string | null
  customerCredit?: number
  /** What each allowance pays, by its id. */
  creditAllowanceMap?: Record<string, number>
  useTesselWallet?: boolean
  tesselWalletTenderIds?: number[]
  /** How many units a wallet spends that counts in units. */
  tesselWalletsMap?: Record<string, number>
  useBadgePay?: boolean
  badgePayDetails?: { storePaymentTenderId: number; amount: number }[]
  /** What was taken before the order was sent, such as from a gift card, by the transaction. */
  paymentChargeMap?: Record<string, number> | null
  tippingAmount?: number
  donationAmount?: number
}

export interface RedspotReservation {
  redspotLocationCode: string
  redspotLockerId: number
  redspotTimeSlotId: number | null
}
