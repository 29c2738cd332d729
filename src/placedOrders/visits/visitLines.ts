import type { AifiOrder } from '../../catalogue/stores/aifiOrder'
import type { OrderLine } from '../../orders/tracking/orderView'

export const visitLines = ({ cart }: AifiOrder): OrderLine[] =>
  cart.map(({ name, price, quantity }, id) => ({ id, quantity, text: name, price: quantity * price }))
