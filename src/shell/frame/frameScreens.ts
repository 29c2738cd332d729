import type { GoArgs, RouteName } from '../../foundation/navigation/routes'

/** Screens whose address needs nothing. */
export type PlainScreen = { [N in RouteName]: undefined extends GoArgs<N>[0] ? N : never }[RouteName]

/** Screens where people set out to sign in, or are asked for something before they may go on. */
export const signInScreens: readonly RouteName[] = [
  'app.splash',
  'app.splash-email',
  'app.tac-accept',
  'app.login',
  'app.email-login',
  'app.forgot-password',
  'app.register',
  'app.building-check-in-guest',
]

/** The running order shows at the foot of all other screens. */
export const screensWithoutLatestOrder: readonly RouteName[] = [
  ...signInScreens,
  'app.building-check-in',
  'app.latest-order',
]

/** Screens with a button for the side menu. */
export const menuScreens: readonly RouteName[] = ['app.home', 'app.before-home', 'app.scan', 'app.perks']

/** Screens that show what is on the phone. */
export const offlineScreens: readonly RouteName[] = [
  'app.receipts',
  'app.order-history',
  'app.offline-orders',
]
