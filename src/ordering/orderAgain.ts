import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { PastOrder } from './cart/pastCart'
import { openBasket } from './openBasket'
import { takeUpOrder } from './takeUpOrder'

type Uses = Parameters<typeof takeUpOrder>[0] & Parameters<typeof openBasket>[0]

/** Orders the same once more, as far as it can still be had. */
export async function orderAgain(use: Uses, life: Lifetime, order: PastOrder): Promise<void> {
  const { storeId, type } = order
  if (!(await takeUpOrder(use, life, order, { isKept: true, repeats: true, restores: true }))) return
  if (type === ORDER_TYPE.scanAndGo) await use.navigation.go('app.scan', { storeId })
  else await openBasket(use, { storeId })
}
