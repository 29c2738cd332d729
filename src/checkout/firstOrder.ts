import { ORDER_STYLE } from '../catalogue/records/orderTypes'
import type { Store } from '../catalogue/records/store'
import type { RouteParams } from '../foundation/navigation/routes'
import type { Services } from '../foundation/services'
import { firstDetails } from './event/firstDetails'
import type { Trade } from '../orders/records/trade'
import { newDraft, type OrderDraft } from '../ordering/request/orderDraft'
import { orderStyles } from './orderStyles'

type Uses = Pick<Services, 'backParams' | 'cart' | 'customer' | 'eventPlan' | 'orderType'>

/** What is known of an order when people come to the checkout. */
export function firstOrder(use: Uses, store: Store, params: RouteParams<'app.store-checkout'>): OrderDraft {
  const { backParams, cart, orderType } = use
  const type = orderType.getOrderType()
  const handedBack = backParams.getAllParams()
  backParams.clear()
  const replaced = cart.state.editOrderDetails?.originalOrder
  const { costCentre = null, accountNumber = null } = replaced ?? {}
  const draft = newDraft(store, type, {
    event: firstDetails(use, store, type, params.eventDetails ?? handedBack.eventDetails ?? {}),
    savedOrderId: params.hospitalitySavedOrderId,
    costCentre: { text: costCentre, accountNumber },
    notes: params.orderNotes || (handedBack.orderNotes ?? ''),
    requireCutlery: params.requireCutlery,
    specialInstructions: params.orderSpecialInstructions,
    substitutionOption: params.selectedSubstitutionOption,
    donation: params.donationAmount,
    tip: params.tippingAmount,
  })
  if (replaced) keepSeat(draft, store, replaced)
  return draft
}

/** An order that is changed is still eaten where it was to be. */
function keepSeat(draft: OrderDraft, store: Store, { tableName, takeaway }: Trade): void {
  if (!orderStyles(store, false).length || store.kiwiBot || typeof takeaway !== 'boolean') return
  draft.style = takeaway ? ORDER_STYLE.takeaway : ORDER_STYLE.eatIn
  const table = store.storeTables?.find(({ name, retired }) => name === tableName && !retired)
  if (table) draft.place.table = table
}
