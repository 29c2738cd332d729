import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Services } from '../../foundation/services'
import { isSameDay } from '../../foundation/values/time'
import type { EventDetails } from '../../orders/records/eventDetails'
import { orderedEvent } from '../request/orderedEvent'
import { isByRobot } from '../request/orderKind'
import type { DeliveryQuoteRequest } from './DeliveryService'
import { missingOfEvent, NO_BILLING_ADDRESS } from './eventChecks'
import { TOO_EARLY } from '../times/tooEarly'
import { lastObstacle, missingChoice } from './orderChecks'
import type { Refusal } from '../../foundation/texts/refusal'
import type { OrderToCheck } from './orderToCheck'

/** The screen whose order is checked. */
interface CheckedScreen {
  /** The order as it is now: while somebody thinks about an answer, time passes. */
  readonly order: OrderToCheck
  /** Chooses the next time that is possible. */
  moveTime(): void
  /** Leads to a field of the event's form. */
  askFor(detail: keyof EventDetails): void
}

/** Whether the order can be paid as it is. If not, people are told why. */
export async function mayOrder(use: Services, screen: CheckedScreen): Promise<boolean> {
  const missing = missingChoice(screen.order)
  if (missing) return refuse(use, missing)
  if (isForAnotherDay(screen.order) && !(await confirmDay(use))) return false
  const { draft, store } = screen.order
  if (draft.orderType === ORDER_TYPE.hospitality) {
    const time = draft.time ?? 0
    const wanted = missingOfEvent(orderedEvent(use.cart.state.wishes.event, store, time), store, time)
    if (wanted) {
      const words = use.texts.t(wanted.request)
      // The field for the billing address lies far down.
      if (wanted.request === NO_BILLING_ADDRESS) void use.notices.alert(words)
      else use.notices.toast(words)
      screen.askFor(wanted.name)
      return false
    }
  }
  if (isByRobot(store, draft.orderType) && !(await mayBeBrought(use, screen.order))) return false
  const obstacle = lastObstacle(screen.order, Date.now())
  if (!obstacle) return true
  if (obstacle === TOO_EARLY) screen.moveTime()
  return refuse(use, obstacle)
}

function refuse({ notices, texts }: Services, { message, title }: Refusal): false {
  void notices.alert(texts.t(message), texts.title(title))
  return false
}

const isForAnotherDay = ({ draft }: OrderToCheck): boolean =>
  draft.orderType !== ORDER_TYPE.hospitality && !isSameDay(new Date(draft.time ?? 0), new Date())

const confirmDay = ({ notices, texts }: Services): Promise<boolean> =>
  notices.confirm(
    texts.t('YOU_ARE_ORDERING_FOR_ANOTHER_ARE_YOU_SURE_YOU_WANT_TO_PROCEED'),
    texts.t('CONFIRM_ORDER'),
    { no: 'CANCEL' },
  )

/** Whether somebody brings the order to its address. If not, people are told why. */
async function mayBeBrought({ delivery, notices, texts }: Services, order: OrderToCheck): Promise<boolean> {
  const reply = await delivery.quote(quoteRequest(order)).catch(() => undefined)
  if (reply?.success) return true
  const message =
    reply === undefined
      ? texts.t('AN_ERROR_OCCURRED_WHILE_PROCESSING_DELIVERY')
      : reply?.message || texts.t('THERE_WAS_AN_ERROR_PLEASE_TRY_AGAIN')
  void notices.alert(message, texts.t('DELIVERY_NOT_POSSIBLE'))
  return false
}

function quoteRequest({ cart, draft, store }: OrderToCheck): DeliveryQuoteRequest {
  const { addressLineOne, addressLineTwo, deliveryInstructions, postcode, ...position } = draft.place.address
  const { destinationLatitude, destinationLongitude } = position
  return {
    storeId: store.id,
    requestedCompletionTime: draft.time ?? 0,
    addressLineOne,
    addressLineTwo,
    postcode,
    deliveryInstructions,
    items: cart.items.map(({ description = '', price, quantity }) => ({
      name: description,
      price,
      quantity,
    })),
    ...(destinationLatitude && destinationLongitude && { destinationLatitude, destinationLongitude }),
  }
}
