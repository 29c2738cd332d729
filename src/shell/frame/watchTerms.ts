import type { Services } from '../../foundation/services'
import { signInScreens } from './frameScreens'

/**
 * Shows the terms at the next change of screen, if the customer must accept them again. At the start of the app, only
 * people who have never accepted any wait for that answer.
 */
export function watchTerms({ navigation, session }: Services): void {
  navigation.onChange(({ name }) => {
    // The loading screen sees to the terms itself.
    const mayStand = name === 'app.loading' || signInScreens.includes(name)
    if (session.state.tacStatusNotAccepted && !mayStand) navigation.go('app.tac-accept').catch(() => {})
  })
}
