import type { EventFormFlags } from '../../catalogue/records/store'
import { handleInput } from '../../foundation/http/handleInput'
import type { EventDetails } from '../../orders/records/eventDetails'

/** What a store is told of an event. It wants the order there when the order is ready. */
export const orderedEvent = (
  event: EventDetails,
  { hasOrderDeliveryTime, isOrderDeliveryTimeMandatory }: EventFormFlags,
  time: number,
): EventDetails =>
  filledDetails(
    hasOrderDeliveryTime || isOrderDeliveryTimeMandatory ? { ...event, orderDeliveryTime: time } : event,
  )

/** A blank counts, for whoever has to fill a field that doesn't apply. */
const filledDetails = (event: EventDetails): EventDetails =>
  Object.fromEntries(
    Object.entries(event)
      .filter(([, value]) => value)
      .map(([field, value]) => [field, typeof value === 'string' ? handleInput(value).trim() : value]),
  )
