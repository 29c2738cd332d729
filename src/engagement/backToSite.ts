import type { Services } from '../foundation/services'

/** Leads back from a screen of the side menu: to the landing screen for whoever came from it, else to the outlets. */
export function backToSite({ navigation }: Services): void {
  if (navigation.previous?.name === 'app.before-home') navigation.back()
  else void navigation.go('app.home', {}, { replace: true })
}
