import { inject, onScopeDispose, type InjectionKey } from 'vue'
import { Lifetime } from './Lifetime'
import { paramsOf, type Visit } from '../navigation/Navigation'
import type { RouteName, RouteParams } from '../navigation/routes'
import type { Services } from '../services'

export const servicesKey: InjectionKey<Services> = Symbol('services')

export function useServices(): Services {
  const services = inject(servicesKey)
  if (!services) throw new Error('The app was started without its services')
  return services
}

/** What a controller gets of its screen beside the services. */
export interface Screen<N extends RouteName> {
  readonly params: RouteParams<N>
  readonly life: Lifetime
  /** What people have entered. It is made once for a visit, and there again when they come back from the next screen. */
  remember<Entered extends object>(make: () => Entered): Entered
  /** What the phone's back button does here. Open windows and the side menu come first. */
  onBack(handle: () => unknown): void
}

const BACK_BUTTON_PRIORITY = 50

const remembered = new WeakMap<Visit, object>()

/** The screen that shows now, for its controller. */
export function presentScreen<N extends RouteName>(
  { navigation, platform }: Services,
  name: N,
  life: Lifetime,
): Screen<N> {
  const visit = navigation.current
  if (visit?.name !== name) throw new Error(`The screen ${name} was built while ${visit?.name} is shown`)
  return {
    params: paramsOf(visit, name),
    life,
    remember<Entered extends object>(make: () => Entered) {
      const entered = (remembered.get(visit) as Entered | undefined) ?? make()
      remembered.set(visit, entered)
      return entered
    },
    onBack: (handle) => void life.onEnd(platform.backButton.register(BACK_BUTTON_PRIORITY, handle)),
  }
}

/** Ends with the component that is being set up. */
export function useLifetime(): Lifetime {
  const life = new Lifetime()
  onScopeDispose(() => life.end())
  return life
}

/** Makes the controller of the screen `name`. All that it started through `screen.life` ends with the screen. */
export function useCtrl<N extends RouteName, Ctrl>(
  Ctrl: new (use: Services, screen: Screen<N>) => Ctrl,
  name: N,
): Ctrl {
  const services = useServices()
  return new Ctrl(services, presentScreen(services, name, useLifetime()))
}
