import type { Services } from '../../foundation/services'
import { forgetTimes } from '../../ordering/openBasket'
import type { WalletRoute } from '../providers'
import { payingScreens } from './goToNewCard'

/**
 * Leads on whoever has added a card: back to the order they were about to place, or to their wallet. `subscriptionId`:
 * of the plan that they were about to subscribe to.
 */
export function leaveWithCard(use: Services, wallet: WalletRoute, subscriptionId: number | null): void {
  const { navigation } = use
  const { name, params } = navigation.previous ?? {}
  if (name === 'app.store-basket') forgetTimes(use, params!.storeId as string)
  if (name === 'app.subscriptions') navigation.backWith({ subscriptionId })
  else if (name === wallet || (name && returnsTo.includes(name))) navigation.back()
  else void navigation.go(wallet, {}, { replace: true })
}

const returnsTo = ['app.store-basket', ...payingScreens]
