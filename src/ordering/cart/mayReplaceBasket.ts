import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'notices' | 'savedBaskets' | 'stores' | 'texts'>

/**
 * Whether an order that is repeated may become the store's open basket. People are asked when something is lost by it:
 * what they have chosen there themselves.
 */
export async function mayReplaceBasket(
  { notices, savedBaskets, stores, texts }: Uses,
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
