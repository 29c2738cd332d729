export const TENDER_TYPE = {
  /** Has no balance, and pays whatever is left. */
  unlimited: 1,
  /** Pays meal deals. */
  meals: 3,
} as const

/** One purse of the customer's campus card. Amounts in the lowest unit. */
export interface TesselWallet {
  name: string
  /** The name that people know, where `name` is the issuer's. */
  externalName?: string
  /** Units instead of money when `isTypeUnits`. */
  balance: number
  /** `N/A` shows as a tick. */
  balanceText: string
  /** `N/A` shows nothing. */
  balanceTextCheckout: string
  /** The id that asks for the history of payments. */
  tenderId: number
  /** The tender's id in the records of stores and priced baskets. */
  databaseId: number
  /** See `TENDER_TYPE`. Others are spent down. */
  tenderType: number
  isTypeUnits?: boolean
  unitValue?: number
  /** The most in one order; 10 when missing. */
  maxUnits?: number
  mealTenderUnlimited?: boolean
  /** True: the store's limit for the weekday counts instead of the balance. */
  hasMaxLimit?: boolean
  /** True: the account never pays together with another one. */
  isUlmoAccount?: boolean
}

/** The type of badges that are settled later. */
export const PAYS_ANY_AMOUNT = 7

/** Whether nothing is left on a badge. */
export const isSpent = ({ amount, paymentTypeId }: BadgePayWallet): boolean =>
  paymentTypeId !== PAYS_ANY_AMOUNT && amount <= 0

/** What the customer has at a store's own tender, such as a staff badge. Amounts are in the lowest unit. */
export interface BadgePayWallet {
  name: string
  paymentProviderId: number
  storePaymentTenderId: number
  /** See `PAYS_ANY_AMOUNT`. */
  paymentTypeId: number
  /** What is left, or what was spent where any amount is paid. */
  amount: number
  /** 2: the badge's operator knows the customer by our id, else by the employer's. */
  entryMode?: number | null
}
