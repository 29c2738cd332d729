/** How the screens that show a price differ. */
export interface PriceProfile {
  /** True: the cart becomes the store's open basket before it is priced. */
  keepsBasket: boolean
  /** True: a change that passes the store's limit is taken back. Else it only can't be ordered. */
  undoesOverLimit: boolean
  /** True: without a price, people may go on with an estimate. */
  goesOnWithEstimate: boolean
  /** True: deals stand among the lines, with what they take of them. Else they only save something. */
  listsDeals: boolean
  /** True: what deals save stands among the discounts too. */
  listsDealDiscounts: boolean
  /** True: the sum of the discounts has the merchant's in it. */
  sumsMerchantDiscount: boolean
}

const menu: PriceProfile = {
  keepsBasket: false,
  undoesOverLimit: true,
  goesOnWithEstimate: true,
  listsDeals: true,
  listsDealDiscounts: false,
  sumsMerchantDiscount: false,
}

const checkout: PriceProfile = {
  keepsBasket: false,
  undoesOverLimit: false,
  goesOnWithEstimate: false,
  listsDeals: true,
  listsDealDiscounts: true,
  sumsMerchantDiscount: true,
}

export const PRICE_PROFILES = {
  store: { ...menu, keepsBasket: true },
  favourites: { ...menu, keepsBasket: true },
  basket: { ...menu, keepsBasket: true, goesOnWithEstimate: false },
  checkout,
  express: checkout,
  scan: { ...menu, keepsBasket: true, listsDeals: false, listsDealDiscounts: true },
} satisfies Record<string, PriceProfile>
