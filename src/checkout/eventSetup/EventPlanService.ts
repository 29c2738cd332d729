import { reactive } from 'vue'
import type { Services } from '../../foundation/services'

/** An event as somebody plans it before they choose its food. Dates and times are as fields of a form have them. */
export interface HospitalityDetails {
  name: string
  hostName: string
  /** `yyyy-mm-dd` */
  date: string
  /** `HH:mm` */
  startTime: string
  endTime: string
  numberOfPeople: number
  /** The id of one of the store's rooms. */
  location: string
  serviceware: 'Disposable' | 'China' | ''
}

const noPlan = (): HospitalityDetails => ({
  name: '',
  hostName: '',
  date: '',
  startTime: '',
  endTime: '',
  numberOfPeople: 0,
  location: '',
  serviceware: '',
})

/** The event that was planned last, until the app is started anew. */
export class EventPlanService {
  readonly state = reactive({ hospitalityDetails: null as HospitalityDetails | null })

  constructor(use: Services) {
    use.events.on('userLogOut', () => (this.state.hospitalityDetails = null))
  }

  begin(): HospitalityDetails {
    this.state.hospitalityDetails = noPlan()
    return this.state.hospitalityDetails
  }
}

declare module '../../foundation/navigation/routes' {
  interface RouteRecords {
    HospitalityDetails: HospitalityDetails
  }
}
