import type { EventDetails } from '../../orders/records/eventDetails'
import { timeOfField } from '../event/fieldTime'
import type { HospitalityDetails } from './EventPlanService'

/** What a planned event says to the form of its order. Some of it may be empty. */
export function plannedDetails(plan: HospitalityDetails | null): EventDetails {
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
