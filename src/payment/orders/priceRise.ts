import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import type { OrderScreen } from './orderScreen'

type Uses = Pick<Services, 'currency' | 'notices' | 'platform' | 'texts'>

/** By then, the screen says that no price has come. */
const PATIENCE = 9_000

/**
 * A campus card pays whatever the order costs once it arrives, so its price is asked for again before it leaves, and so
 * is an old one, and one that the phone has worked out. True when people have more to pay than they saw, or by the real
 * price another sum: they see the new one, and press again if they want it.
 */
export async function hasRisen(use: Uses, { prices, store, tenders }: OrderScreen): Promise<boolean> {
  const { currency, notices, platform, texts } = use
  const wasOwn = prices.isOwn
  const mayHaveRisen = wasOwn || prices.isOld || tenders.split.campusCards.amount
  // Without a network, nobody can tell, and the order is kept on the phone.
  if (!mayHaveRisen || !platform.network.isOnline()) return false
  const before = { cartPrice: prices.cart.cartPrice, left: tenders.split.left }
  await settledWithin(PATIENCE, prices.price())
  const { cartPrice } = prices.cart
  if (prices.state.phase !== 'priced' || prices.isOwn) return false
  const hasChanged = wasOwn ? tenders.split.left !== before.left : cartPrice > before.cartPrice
  if (!hasChanged || (store.pricesHidden && !wasOwn)) return false
  const price = currency.format(cartPrice, store.currency)
  if (!store.pricesHidden)
    void notices.alert(texts.t('THE_PRICE_IS__PRICE__NOW___', { price }), texts.t('NOTICE'))
  return true
}
