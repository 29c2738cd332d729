import type { Services } from '../../foundation/services'
import { signInScreens } from './frameScreens'

/**
 * Shows new terms over the next screen, once they turn out to be due, and leads back to it. Whoever has accepted the
 * terms before doesn't wait for that answer at the start.
 */
export function watchTerms({ navigation, session }: Pick<Services, 'navigation' | 'session'>): void {
  navigation.onChange(({ name }) => {
    // The loading screen sees to the terms itself.
    const mayStand = name === 'app.loading' || signInScreens.includes(name)
    if (session.state.tacStatusNotAccepted && !mayStand) navigation.go('app.tac-accept').catch(() => {})
  })
}
