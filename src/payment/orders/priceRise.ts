import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import type { OrderScreen } from './orderScreen'
import { priced, type SeenPrice } from './seenPrice'

/** Milliseconds to wait for a price. After that, the screen says that none has come. */
const PATIENCE = 9_000

/**
 * Whether people have more to pay than they saw, or another sum than the phone had worked out: they see the new one,
 * and press again if they want it. Prices are asked for again where they may have changed: a campus card pays whatever
 * the order costs once it arrives.
 */
export async function hasRisen(use: Services, screen: OrderScreen, seen: SeenPrice): Promise<boolean> {
  const { currency, notices, platform, texts } = use
  const { prices, store, tenders } = screen
  const mayHaveRisen = prices.isOwn || prices.isOld || tenders.split.campusCards.amount
  // Nobody can tell without a network, and the order is kept on the phone.
  if (mayHaveRisen && platform.network.isOnline()) await settledWithin(PATIENCE, prices.price())
  // Another payment method, or a later time of the order, may have asked for a price meanwhile.
  await priced(screen)
  if (prices.state.phase !== 'priced' || (prices.isOwn && seen.isOwn)) return false
  const { cartPrice } = prices.cart
  const { left } = tenders.split
  const own = ownPart(tenders.split)
  const costsMore = !seen.isOwn && cartPrice > seen.cartPrice
  const paysOther = seen.isOwn
    ? left !== seen.split.left
    : left > seen.split.left || own > ownPart(seen.split)
  if ((!costsMore && !paysOther) || (store.pricesHidden && !seen.isOwn)) return false
  const money = (amount: number) => currency.format(amount, store.currency)
  const message = costsMore
    ? texts.t('THE_PRICE_IS__PRICE__NOW___', { price: money(cartPrice) })
    : texts.t('YOU_HAVE__AMOUNT__TO_PAY_NOW___', { amount: money(own) })
  void notices.alert(message, texts.t('NOTICE'))
  return true
}

/** The part that neither company nor campus card pays. */
const ownPart = ({ credit, left }: SeenPrice['split']) => credit.amount + Math.max(left, 0)
