import type { RouteName } from '../foundation/navigation/routes'
import type { Services } from '../foundation/services'

/** Other screens may have shown an order since, to which nobody wants to go back. */
const lists: readonly (RouteName | undefined)[] = ['app.home', 'app.before-home', 'app.receipts']

/** Leads from every list of orders back to the list that people came from, else to the landing screen. */
export function backFromOrders({ navigation, session }: Services): void {
  const { isKioskTablet, kioskStoreId } = session.state
  const before = navigation.previous?.name
  if (isKioskTablet && kioskStoreId !== -1)
    void navigation.go('app.store', { storeId: kioskStoreId }, { replace: true })
  else if (lists.includes(before)) navigation.back()
  else void navigation.go('app.before-home', {}, { replace: true })
}

/** On a kiosk, home is its store. */
export function homeFromOrders(use: Services): void {
  if (use.session.state.isKioskTablet) backFromOrders(use)
  else void use.navigation.go('app.before-home')
}
