import { BrightnessService } from '../foundation/brightness'
import { Events } from '../foundation/events'
import type { Services } from '../foundation/services'

/** What exists before any service. */
export type Ground = Pick<Services, 'platform' | 'navigation'>

type Makers = { [Name in Exclude<keyof Services, keyof Ground>]: (use: Services) => Services[Name] }

/** The one list of all services. Each is made on first use, so two may use one another. */
const makers: Makers = {
  events: () => new Events(),
  brightness: (use) => new BrightnessService(use),
}

export function createServices(ground: Ground): Services {
  const services = { ...ground } as Services
  for (const name of Object.keys(makers) as (keyof Makers)[]) {
    Object.defineProperty(services, name, {
      configurable: true,
      enumerable: true,
      get() {
        const value = makers[name](services)
        Object.defineProperty(services, name, { value, enumerable: true })
        return value
      },
    })
  }
  return services
}
