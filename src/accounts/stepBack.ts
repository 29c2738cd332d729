import type { Services } from '../foundation/services'

/** Goes one screen back. If a link opened the app here, there is none, and the loading screen finds where to begin. */
export function stepBack({ navigation }: Services): void {
  if (navigation.previous) navigation.back()
  else void navigation.go('app.loading', {}, { replace: true })
}
