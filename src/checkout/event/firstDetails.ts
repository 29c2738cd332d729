import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import type { EventDetails } from '../../orders/records/eventDetails'
import type { HospitalityDetails } from '../eventSetup/EventPlanService'
import { needsDetails } from './eventFields'
import { timeOfField } from './fieldTime'

/** What the form of an event begins with: earlier answers, else the plan, else what is known of the customer. */
export function firstDetails(
  { customer, eventPlan }: Services,
  store: Store,
  known: EventDetails,
): EventDetails {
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
    Object.entries(event).filter(([, value]) => (typeof value === 'string' ? value.trim() : value)),
  )

/** What a planned event says to the form of its order. Some of it may be empty. */
function plannedDetails(plan: HospitalityDetails | null): EventDetails {
  if (!plan) return {}
  const momentOf = (clock: string) => timeOfField(`${plan.date}T${clock}`)
  return {
    name: plan.name,
    hostName: plan.hostName,
    guestCount: plan.numberOfPeople,
    startTime: momentOf(plan.startTime),
    endTime: momentOf(plan.endTime),
  }
}
