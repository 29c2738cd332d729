import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'

interface StyleOption {
  style: number
  name: TextKey
}

/** The styles among which people choose at a store; empty: there is only one. */
export function orderStyles(
  { kiwiBot, takeawaySetting }: Pick<Store, 'kiwiBot' | 'takeawaySetting'>,
  /** True: the order was begun at a till. */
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

/** The order type that belongs to a style. `own`: the type for which people have come. */
export function typeOfStyle(style: number, { kiwiBot }: Pick<Store, 'kiwiBot'>, own: number): number {
  if (style === ORDER_STYLE.delivery) return ORDER_TYPE.delivery
  // Robots don't bring what people fetch themselves.
  return kiwiBot && own === ORDER_TYPE.delivery ? ORDER_TYPE.orderAhead : own
}
