import type { Services } from '../foundation/services'
import type { PastOrder } from '../ordering/cart/pastCart'
import { takeUpOrder } from '../ordering/takeUpOrder'
import { ExpressCtrl, type Lives } from './ExpressCtrl'
import ExpressSheet from './ExpressSheet.vue'

/** Puts a known order into the cart, ready to be paid. Null: nothing of it can be had, or it is placed already. */
export async function takeUpUsual(
  use: Services,
  lives: Lives,
  order: PastOrder,
): Promise<ExpressCtrl | null> {
  const { sheet } = lives
  // The backend counts only repeats of recent orders, which come without the whole `trade`.
  const repeats = !order.trade
  if (!(await takeUpOrder(use, sheet, order, { repeats, restores: true }))) return null
  const ctrl = new ExpressCtrl(use, lives, order)
  const wasPlaced = await ctrl.payer.resume()
  return wasPlaced || sheet.ended ? null : ctrl
}

/** Resolves once the sheet is closed. */
export async function showUsual({ platform }: Services, ctrl: ExpressCtrl): Promise<void> {
  const window = platform.windows.open(ExpressSheet, { ctrl })
  // Opened after its window, so that its notices stand above it.
  void ctrl.open()
  await ctrl.sheet.answerOf(window)
}
