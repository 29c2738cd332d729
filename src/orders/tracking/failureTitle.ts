/*
 * Turns an order's state into the text key that names its failure, which `getOrderStatus` shows as
 * a title.
 */
import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_STATE } from '../records/orderStates'

/**
 * States without an entry read as undefined, which `failureTitle` turns into null.
 */
const titles: Partial<Record<number, TextKey>> = {
  [ORDER_STATE.outOfStock]: 'ITEM_OUT_OF_STOCK',
  [ORDER_STATE.cancelled]: 'ORDER_CANCELLED',
  [ORDER_STATE.notAcceptedInTime]: 'ORDER_NOT_ACCEPTED_IN_TIME',
  [ORDER_STATE.altered]: 'ALTERED_ORDER',
  [ORDER_STATE.paymentFailed]: 'PAYMENT_AUTHENTICATION_FAILED',
}

/** Why an order has failed; null: it hasn't. */
export const failureTitle = (state: number): TextKey | null => titles[state] ?? null
