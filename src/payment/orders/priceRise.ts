import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import type { OrderScreen } from './orderScreen'

type Uses = Pick<Services, 'currency' | 'notices' | 'platform' | 'texts'>

/** By then, the screen says that no price has come. */
const PATIENCE = 9_000

/**
 * A campus card pays whatever the order costs once it arrives, so its price is asked for again before it leaves. True
 * when it has gone up: people see the new one, and press again if they want it.
 */
export async function hasRisen(use: Uses, { prices, store, tenders }: OrderScreen): Promise<boolean> {
  const { currency, notices, platform, texts } = use
  // Without a network, nobody can tell, and the order is kept on the phone.
  if (!tenders.split.campusCards.amount || !platform.network.isOnline()) return false
  const before = prices.cart.cartPrice
  await settledWithin(PATIENCE, prices.price())
  const { cartPrice } = prices.cart
  if (prices.state.phase !== 'priced' || cartPrice <= before || store.pricesHidden) return false
  const price = currency.format(cartPrice, store.currency)
  void notices.alert(texts.t('THE_PRICE_IS__PRICE__NOW___', { price }), texts.t('NOTICE'))
  return true
}
