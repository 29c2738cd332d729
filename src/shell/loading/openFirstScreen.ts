import type { RouteName } from '../../foundation/navigation/routes'
import type { Services } from '../../foundation/services'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import type { FirstScreen } from './firstScreen'
import { storeFromPhone } from '../../ordering/storeFromPhone'

const replace = { replace: true }

/** Goes where the choice fell. The loading screen leaves no trace on the way back. */
export async function openFirstScreen(use: Services, first: FirstScreen): Promise<void> {
  const { navigation, orderType, pendingLink, printer, session } = use
  if (session.state.isKioskTablet) void printer.autoSetBTPrinter()
  if (first.kind === 'kioskWithoutStore') {
    void tellThatKioskHasNoStore(use)
    return
  }
  session.learn({ firstLogin: false })
  await storeFromPhone(use, storeIn(first))
  switch (first.kind) {
    case 'kiosk':
      session.learn({ kioskStoreId: first.storeId })
      return navigation.go('app.store', { storeId: first.storeId }, replace)
    case 'store':
      orderType.setOrderType(first.orderType)
      pendingLink.set({ storeId: null })
      if (first.screen === 'app.scan') return navigation.go('app.scan', { storeId: first.storeId }, replace)
      return navigation.go('app.store', { storeId: first.storeId }, replace)
    case 'link':
      pendingLink.set({ deepLinkRedirectObject: null })
      if (first.wishes) {
        await takeUpBasket(use, Number(first.params.storeId), 'any')
        use.cart.wish(first.wishes)
      }
      return navigation.follow(first.screen, first.params, replace)
    case 'guestReturns':
      return returnToGuestScreen(use)
    case 'guestCheckIn':
      return navigation.go('app.building-check-in-guest', {}, replace)
    default:
      return navigation.go('app.before-home', {}, replace)
  }
}

/** Screens where people reserve a place, and need no menu. */
const reservations: readonly RouteName[] = ['app.reserve-slots', 'app.confirm-reserve']

function storeIn(first: FirstScreen): unknown {
  if (first.kind === 'link') return reservations.includes(first.screen) ? null : first.params.storeId
  return 'storeId' in first ? first.storeId : null
}

/** The new account goes on where the guest stopped: on the same site, at the same screen. */
async function returnToGuestScreen({ buildings, navigation, session, theme }: Services): Promise<void> {
  const { guestUserBuilding, guestPageIndex } = session.state.guest
  if (guestUserBuilding !== -1) {
    await buildings.set(guestUserBuilding).catch(() => {})
    await buildings.refresh().catch(() => {})
  }
  session.resetGuestUserDetails()
  theme.changeCSSFile()
  const steps = navigation.trail.length - 1 - guestPageIndex
  if (guestPageIndex > -1) navigation.backOrHome(Math.max(steps, 1))
  else await navigation.go('app.before-home', {}, replace)
}

async function tellThatKioskHasNoStore({ platform, texts }: Services): Promise<void> {
  await platform.dialogs.alert({
    title: texts.t('NOTICE'),
    message: texts.t('CANNOT_ACCESS_STORE___'),
    buttons: [{ text: texts.t('UNDERSTOOD'), answer: true }],
  })
}
