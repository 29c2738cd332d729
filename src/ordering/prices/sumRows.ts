import type { Store } from '../../catalogue/records/store'
import { hasTaxOnTop } from '../../catalogue/stores/taxOnTop'
import type { TextKey } from '../../foundation/texts/keys'
import type { TextService } from '../../foundation/texts/TextService'
import type { PricedCart } from './pricedCart'
import type { PriceProfile } from './priceProfiles'

export interface Sum {
  label: string
  /** Amount in the lowest unit. */
  amount: number
  /** True: the amount is taken off. */
  saved?: boolean
}

interface Context {
  store: Pick<Store, 'country' | 'pricesHidden'>
  /** What others than the chosen method could pay of the total. */
  credit: number
  profile: PriceProfile
  texts: Pick<TextService, 't'>
}

/** What the total of a basket is made of, beside the lines. `totalRows` tells it at the checkout. */
export function sumRows(cart: PricedCart, { store, credit, profile, texts }: Context): Sum[] {
  const t = (key: TextKey) => texts.t(key)
  const { cartPrice, tax } = cart
  const deposits = [
    { label: t('BOTTLE_DEPOSIT'), amount: cart.recycleDeposit },
    { label: t('CATERING_DEPOSIT'), amount: cart.cateringDeposit },
  ].filter(({ amount }) => amount)
  if (store.pricesHidden) return deposits

  const fees = [...cart.cutleryFees, ...cart.deliveryFees, ...cart.serviceFees]
  const freeItem = t('LOYALTY_AND_PROMOTIONS') + t('COLON') + t('FREE')
  // Where deals stand among the lines, people read there what they save.
  const discounts = cart.discounts.filter(
    ({ price, type }) => price > 0 && !(profile.listsDeals && type === 'mealDeal'),
  )
  const subtotal = hasTaxOnTop(store) ? cartPrice - tax : cartPrice
  return [
    ...deposits,
    ...fees.map(({ description, price }) => ({ label: description, amount: price })),
    ...cart.freeItems.map(({ description, price }) => ({
      label: `${freeItem} ${description || t('FREE_ITEMS')}`,
      amount: price,
      saved: true,
    })),
    ...discounts.map(({ description, price }) => ({
      label: description || t('DISCOUNT'),
      amount: price,
      saved: true,
    })),
    ...(cart.merchantDiscountAmount
      ? [{ label: t('MERCHANT_DISCOUNT'), amount: cart.merchantDiscountAmount, saved: true }]
      : []),
    ...(credit > 0 && cartPrice > 0 ? [{ label: t('SUBTOTAL'), amount: subtotal }] : []),
    ...(tax > 0 ? [{ label: t('TAX'), amount: tax }] : []),
  ]
}
