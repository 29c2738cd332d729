import type { Store } from '../catalogue/records/store'
import type { RouteParams } from '../foundation/navigation/routes'
import type { Services } from '../foundation/services'
import { firstDetails } from './event/firstDetails'
import { newDraft, type OrderDraft } from '../ordering/request/orderDraft'

type Uses = Pick<Services, 'backParams' | 'cart' | 'customer' | 'eventPlan' | 'orderType'>

/** What is known of an order when people come to the checkout. */
export function firstOrder(use: Uses, store: Store, params: RouteParams<'app.store-checkout'>): OrderDraft {
  const { backParams, cart, orderType } = use
  const type = orderType.getOrderType()
  const handedBack = backParams.getAllParams()
  backParams.clear()
  const { costCentre = null, accountNumber = null } = cart.state.editOrderDetails?.originalOrder ?? {}
  return newDraft(store, type, {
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
}
