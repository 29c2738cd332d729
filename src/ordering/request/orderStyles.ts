import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'

interface StyleOption {
  style: number
  name: TextKey
}

/** The ways to have an order at a store among which people choose; empty: there is only one. */
export function orderStyles(
  { kiwiBot, takeawaySetting }: Pick<Store, 'kiwiBot' | 'takeawaySetting'>,
  /** The order was begun at a till. */
  isTillBasket: boolean,
): StyleOption[] {
  if (kiwiBot) {
    const pickup = { style: ORDER_STYLE.takeaway, name: 'PICKUP' } as const
    return isTillBasket ? [pickup] : [pickup, { style: ORDER_STYLE.delivery, name: 'DELIVERY' }]
  }
  if (takeawaySetting < 0) return []
  return [
    { style: ORDER_STYLE.eatIn, name: 'EAT_IN' },
    { style: ORDER_STYLE.takeaway, name: 'TAKEAWAY' },
  ]
}

/** The order type that belongs to a way. `own`: for which people have come. */
export function typeOfStyle(style: number, { kiwiBot }: Pick<Store, 'kiwiBot'>, own: number): number {
  if (style === ORDER_STYLE.delivery) return ORDER_TYPE.delivery
  // What is fetched there, no robot brings.
  return kiwiBot && own === ORDER_TYPE.delivery ? ORDER_TYPE.orderAhead : own
}
