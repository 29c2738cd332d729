import { tellAll } from '../platform/tellAll'

/** Named events between services and screens. A folder adds its own with `declare module`. */
export interface AppEvents {
  buildingUpdate: { building: object }
  /** The customer goes to another site: whoever keeps something without saying of which site it is forgets it. */
  siteLeft: undefined
  sideMenuUpdate: undefined
  /** The account has changed: whoever keeps something of it forgets it. */
  userLogOut: undefined
  /**
   * The order that was being put together is given up: whoever keeps something of it forgets it. A guest who goes on to
   * sign in keeps the order.
   */
  orderLeft: undefined
}

export type EventName = keyof AppEvents

type Listener<N extends EventName> = (data: AppEvents[N]) => void

export class Events {
  private readonly listeners = new Map<EventName, Set<Listener<never>>>()

  on<N extends EventName>(name: N, listener: Listener<N>): () => void {
    const all = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, all)
    all.add(listener)
    return () => all.delete(listener)
  }

  emit<N extends EventName>(name: N, ...data: AppEvents[N] extends undefined ? [] : [AppEvents[N]]): void {
    const present = new Set(this.listeners.get(name)) as Set<Listener<N>>
    tellAll(present, data[0] as AppEvents[N])
  }
}
