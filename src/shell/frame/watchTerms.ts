import type { Services } from '../../foundation/services'
import { signInScreens } from './frameScreens'

/**
 * Whoever has accepted the terms before doesn't wait for the answer at the start. When new ones turn out to be due, they
 * come over the next screen, and lead back to it.
 */
export function watchTerms({ navigation, session }: Pick<Services, 'navigation' | 'session'>): void {
  navigation.onChange(({ name }) => {
    // The loading screen sees to the terms itself.
    const mayStand = name === 'app.loading' || signInScreens.includes(name)
    if (session.state.tacStatusNotAccepted && !mayStand) navigation.go('app.tac-accept').catch(() => {})
  })
}
