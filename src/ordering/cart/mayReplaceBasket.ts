import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'

/**
 * Whether an order that is repeated may become the store's open basket. People are asked when something is lost by it:
 * what they have chosen there themselves.
 */
export async function mayReplaceBasket(
  { notices, savedBaskets, stores, texts }: Services,
  storeId: number,
  orderType: number,
): Promise<boolean> {
  await savedBaskets.populateIncompleteCarts()
  const isChosen = savedBaskets
    .getAllIncompleteCartByOrderType(orderType)
    .some(
      ({ cart, editOrderDetails, fromReorderTradeId, ...basket }) =>
        basket.storeId === storeId && cart.length > 0 && !editOrderDetails && fromReorderTradeId === -1,
    )
  if (!isChosen) return true
  return notices.confirm(
    texts.t('REPLACE_YOUR_OPEN_BASKET___'),
    stores.getStore(storeId)?.name ?? '',
    'destructive',
  )
}

/**
 * Keeps the cart as the store's open basket: one that isn't kept is lost on any other screen than the checkout. False:
 * people would rather have what they had chosen there before.
 */
export async function keepCart(use: Services, life: Lifetime): Promise<boolean> {
  const { cart, orderType } = use
  const { editOrderDetails, isKept, lines, storeId } = cart.state
  const isAwaited = life.ask('keep')
  // An order that is changed is kept beside it.
  const takesItsPlace = !isKept && !editOrderDetails && lines.length > 0
  if (takesItsPlace && !(await mayReplaceBasket(use, storeId, orderType.getOrderType()))) return false
  if (!isAwaited()) return false
  cart.saveIncompleteCart()
  return true
}
