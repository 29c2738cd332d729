/** How the screens that show a price differ. */
export interface PriceProfile {
  /**
   * True: people fill their basket here. It becomes the store's open one, and what passes the store's limit is taken out
   * again.
   */
  fillsBasket: boolean
  /** True: without a price, people may go on with an estimate. */
  goesOnWithEstimate: boolean
  /** True: deals stand among the lines, with what they take of them. Else they are discounts among others. */
  listsDeals: boolean
}

const menu: PriceProfile = {
  fillsBasket: true,
  goesOnWithEstimate: true,
  listsDeals: true,
}

const checkout: PriceProfile = {
  fillsBasket: false,
  goesOnWithEstimate: false,
  listsDeals: true,
}

export const PRICE_PROFILES = {
  store: menu,
  favourites: menu,
  basket: { ...menu, goesOnWithEstimate: false },
  checkout,
  express: checkout,
  scan: { ...menu, listsDeals: false },
} satisfies Record<string, PriceProfile>
