import { loadRouteLocation, START_LOCATION, type Router } from 'vue-router'
import type { RouteName } from '../../foundation/routes'
import type { Services } from '../../foundation/services'
import { signInScreens } from '../frame/frameScreens'
import { linkedScreen } from '../links/linkedScreen'

/** Whoever opens or reloads the page at the address of a screen gets there by way of the loading screen. */
export function openByAddress({ pendingLink }: Pick<Services, 'pendingLink'>, router: Router): void {
  router.beforeEach((to, from) => {
    const name = to.name as RouteName
    if (from !== START_LOCATION || name === 'app.loading' || signInScreens.includes(name)) return true
    pendingLink.set({ deepLinkRedirectObject: linkedScreen(name, JSON.stringify(to.params)) })
    // Its code comes while the loading screen gathers the rest.
    void loadRouteLocation(to).catch(() => {})
    return { name: 'app.loading', replace: true }
  })
}
