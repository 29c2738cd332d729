import { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import type { PastOrder } from '../ordering/cart/pastCart'
import { takeUpOrder } from '../ordering/takeUpOrder'
import { ExpressCtrl } from './ExpressCtrl'
import ExpressSheet from './ExpressSheet.vue'

/**
 * Takes up an order that people know. The result shows the sheet on which it is paid, and resolves once that is closed.
 * Null: there is nothing to order, or it was ordered already.
 */
export async function openExpressCheckout(
  use: Services,
  life: Lifetime,
  order: PastOrder,
): Promise<{ show(): Promise<void> } | null> {
  if (!(await takeUpOrder(use, life, order, { repeats: true, restores: true }))) return null
  const sheet = new Lifetime()
  const forget = life.onEnd(() => sheet.end())
  sheet.onEnd(forget)
  const ctrl = new ExpressCtrl(use, life, sheet, order)
  void ctrl.open()
  if ((await ctrl.payer.resume()) || life.ended) {
    sheet.end()
    return null
  }
  return {
    async show() {
      await sheet.answerOf(use.platform.windows.open(ExpressSheet, { ctrl }))
      sheet.end()
    },
  }
}
