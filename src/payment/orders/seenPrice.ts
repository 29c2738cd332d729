import { until } from '../../foundation/screens/until'
import type { Split } from '../../ordering/tenders/splitBill'
import type { OrderScreen } from './orderScreen'

type Screen = Pick<OrderScreen, 'life' | 'prices' | 'tenders'>

/** The price of an order on the screen, at one moment. */
export interface SeenPrice {
  cartPrice: number
  split: Pick<Split, 'credit' | 'left'>
  /** True: the phone has worked it out. */
  isOwn: boolean
}

export const seenPrice = ({ prices, tenders }: Screen): SeenPrice => ({
  cartPrice: prices.cart.cartPrice,
  split: tenders.split,
  isOwn: prices.isOwn,
})

const hasAmount = ({ prices, tenders }: Screen) => tenders.state.isOpen && !prices.total.isEstimate

/** Whether people read what they have to pay. The next price may be on its way all the same. */
export const showsAmount = (screen: Screen): boolean => hasAmount(screen) && !screen.prices.state.isLate

/** Whether a press of pay counts before the next price is there: people have seen one already. */
export const takesPress = (screen: Screen): boolean => isPricing(screen) && hasAmount(screen)

/** Resolves as soon as no price is on its way. */
export const priced = (screen: Screen): Promise<void> => until(screen.life, () => !isPricing(screen))

const isPricing = ({ prices, tenders }: Screen): boolean => {
  const { phase } = prices.state
  return phase === 'pricing' || (phase === 'priced' && !tenders.state.isSettled)
}
