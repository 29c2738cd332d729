import type { Store } from '../catalogue/records/store'
import type { Services } from '../foundation/services'
import { styleOf } from '../ordering/cart/pastCart'
import type { Trade } from '../orders/records/trade'
import { newDraft, type OrderDraft } from '../ordering/request/orderDraft'
import { orderStyles } from '../ordering/request/orderStyles'

type Uses = Pick<Services, 'cart' | 'orderType'>

/** What was last chosen for an order that is changed: people may go back to its basket in between. */
const changes = new WeakMap<Trade, OrderDraft>()

/** What is known of an order when people come to the checkout. */
export function firstOrder({ cart, orderType }: Uses, store: Store, substitutionOption: number): OrderDraft {
  const replaced = cart.state.editOrderDetails?.originalOrder
  const { costCentre = null, accountNumber = null } = replaced ?? {}
  const last = replaced && changes.get(replaced)
  const draft = newDraft(store, last?.orderType ?? orderType.getOrderType(), {
    costCentre: { text: costCentre, accountNumber },
    substitutionOption,
    ...(last && { style: last.style, time: last.time, place: last.place }),
  })
  if (replaced && !last) keepSeat(draft, store, replaced)
  if (replaced) changes.set(replaced, draft)
  return draft
}

/** An order that is changed is still eaten where it was to be. */
function keepSeat(draft: OrderDraft, store: Store, order: Trade): void {
  const style = styleOf(order)
  if (!orderStyles(store, false).length || store.kiwiBot || style === null) return
  draft.style = style
  const table = store.storeTables?.find(({ name, retired }) => name === order.tableName && !retired)
  if (table) draft.place.table = table
}
