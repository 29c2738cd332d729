import { until } from '../../foundation/screens/until'
import type { Split } from '../../ordering/tenders/splitBill'
import type { OrderScreen } from './orderScreen'

type Screen = Pick<OrderScreen, 'life' | 'prices' | 'tenders'>

/** What an order costs on the screen, at one moment. */
export interface SeenPrice {
  cartPrice: number
  split: Pick<Split, 'credit' | 'left'>
  /** The phone has worked it out. */
  isOwn: boolean
}

export const seenPrice = ({ prices, tenders }: Screen): SeenPrice => ({
  cartPrice: prices.cart.cartPrice,
  split: tenders.split,
  isOwn: prices.isOwn,
})

/** People read what they have to pay. The next price may be on its way all the same. */
export const showsAmount = ({ prices, tenders }: Screen): boolean =>
  tenders.state.isOpen && !prices.total.isEstimate && !prices.state.isLate

/** A press of pay counts already, for the price that people see: the next one is on its way. */
export const takesPress = (screen: Screen): boolean => isPricing(screen) && showsAmount(screen)

/** Resolves as soon as no price is on its way. */
export const priced = (screen: Screen): Promise<void> => until(screen.life, () => !isPricing(screen))

const isPricing = ({ prices, tenders }: Screen): boolean => {
  const { phase } = prices.state
  return phase === 'pricing' || (phase === 'priced' && !tenders.state.isSettled)
}
