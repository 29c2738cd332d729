import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import { handleInput } from '../../foundation/http/handleInput'
import type { Services } from '../../foundation/services'
import type { EventDetails } from '../../orders/records/eventDetails'
import { plannedDetails } from '../eventSetup/plannedDetails'
import { needsDetails } from './eventFields'

type Uses = Pick<Services, 'customer' | 'eventPlan'>

/**
 * With what the form of an event begins. What came along counts before what was planned, and that before what is known
 * of the customer. Each booking has a reference of its own.
 */
export function firstDetails(
  { customer, eventPlan }: Uses,
  store: Store,
  orderType: number,
  { bookingReferenceNumber: _other, ...known }: EventDetails = {},
): EventDetails {
  if (orderType !== ORDER_TYPE.hospitality) return known
  const { firstName = '', lastName = '' } = customer.load() ?? {}
  const isHostKnown = needsDetails(store) && store.hasHostName
  return {
    ...(isHostKnown && { hostName: `${firstName} ${lastName}`.trim() }),
    ...filled(plannedDetails(eventPlan.state.hospitalityDetails)),
    ...filled(known),
  }
}

const filled = (event: EventDetails): EventDetails =>
  Object.fromEntries(
    Object.entries(event)
      .map(
        ([field, value]) => [field, typeof value === 'string' ? handleInput(value.trim()) : value] as const,
      )
      .filter(([, value]) => value),
  )
