import { customerHere } from '../../accounts/login/linkedSession'
import type { RouteName } from '../../foundation/navigation/routes'
import type { Services } from '../../foundation/services'
import { signInScreens } from './frameScreens'

/** Customers accept terms, too, and a kiosk registers others. */
const forCustomers: readonly RouteName[] = ['app.tac-accept', 'app.register']

/** Whether this screen would ask somebody to sign in who has done so already. Whom nobody knows may be a guest. */
export const asksInVain = async (use: Services, name: RouteName): Promise<boolean> =>
  signInScreens.includes(name) && !forCustomers.includes(name) && !!(await customerHere(use))?.userId

/**
 * Leads customers on from screens for signing in. They come there by the browser's way back, or come back there after
 * the link of an e-mail has signed them in in another tab.
 */
export function watchSignIn(use: Services): void {
  const { navigation, platform } = use
  const leadOn = async () => {
    const { current } = navigation
    if (!current || !(await asksInVain(use, current.name))) return
    if (navigation.current === current && !navigation.isLeaving)
      await navigation.go('app.loading', {}, { replace: true })
  }
  const look = () => void leadOn().catch(() => {})
  navigation.onChange(look)
  platform.lifecycle.onResume(look)
}
