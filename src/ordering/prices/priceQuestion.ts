/** What a price depends on beside the cart. */
export interface PriceQuestion {
  /** One of `ORDER_TYPE`. Missing: the type that the customer has come for. */
  type: number
  /** One of `ORDER_STYLE`. */
  style: number
  costCentre: string | null
  creditAllowanceIds: readonly number[]
  /** Milliseconds since the epoch. */
  requestedCompletionTime: number | null
  useCutlery: boolean
  destinationPostcode: string
  /** -1: none. */
  selectedDeliveryOption: number
  /** The purses of the campus card that may pay. */
  tesselWalletDatabaseIds: readonly number[]
  redeemRewards: boolean
  giftCard: { amount: number; balance: number } | null
}

/** The question in the words of the backend. What a screen leaves out counts as not chosen. */
export function priceRequest({ giftCard = null, ...asked }: Partial<PriceQuestion>) {
  const amount = giftCard?.amount ?? 0
  return {
    style: 0,
    costCentre: null,
    creditAllowanceIds: [],
    useCutlery: false,
    destinationPostcode: '',
    tesselWalletDatabaseIds: [],
    redeemRewards: false,
    ...asked,
    // 0 names neither a time nor an option.
    requestedCompletionTime: asked.requestedCompletionTime || null,
    selectedDeliveryOption: asked.selectedDeliveryOption || -1,
    redeemRewardsV2: asked.redeemRewards ?? false,
    allowanceUsedAmount: 0,
    useCredit: false,
    giftCardAmount: amount,
    isVanteeRedemption: amount > 0,
    maxVanteeGiftCardBalance: giftCard?.balance ?? 0,
  }
}
