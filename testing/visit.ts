import { Lifetime } from '../src/foundation/screens/Lifetime'
import type { GoArgs, RouteName } from '../src/foundation/navigation/routes'
import { presentScreen, type Screen } from '../src/foundation/screens/screen'
import type { Services } from '../src/foundation/services'

/** Goes to a screen and gives what its controller gets. The screen's lifetime ends when the phone goes elsewhere. */
export async function visit<N extends RouteName>(
  services: Services,
  name: N,
  ...params: GoArgs<N>
): Promise<Screen<N>> {
  const { navigation } = services
  await navigation.go(name, ...params)
  const life = new Lifetime()
  life.onEnd(navigation.onChange(() => life.end()))
  return presentScreen(services, name, life)
}
