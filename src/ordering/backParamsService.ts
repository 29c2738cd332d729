import type { Services } from '../foundation/services'
import type { EventDetails } from '../orders/records/eventDetails'

interface BackParams {
  orderNotes?: string
  eventDetails?: EventDetails | null
}

/** What a screen hands back to the one before it, which takes it once. */
export class BackParamsService {
  private params: BackParams = {}

  constructor(use: Pick<Services, 'events'>) {
    use.events.on('userLogOut', () => this.clear())
  }

  setParam<Name extends keyof BackParams>(name: Name, value: BackParams[Name]): void {
    this.params[name] = value
  }

  getParam<Name extends keyof BackParams>(name: Name): BackParams[Name] {
    return this.params[name]
  }

  getAllParams(): BackParams {
    return this.params
  }

  /** Whoever took the parameters before keeps them. */
  clear(): void {
    this.params = {}
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly backParams: BackParamsService
  }
}
