import type { Component } from 'vue'
import type { RouteName } from '../foundation/navigation/routes'
import BeforeHomeScreen from '../home/landing/BeforeHomeScreen.vue'
import LoadingScreen from './loading/LoadingScreen.vue'

export type Load = () => Promise<{ default: Component }>
type ScreenOf = Component | Load
/** The screens of `screens.ts`: all that aren't among the daily ones. */
export type Screens = Record<Exclude<RouteName, keyof typeof dailyScreens>, ScreenOf>

const wallet: Load = () => import('../payment/wallet/WalletScreen.vue')

/**
 * Where newcomers begin, and what people open on nearly every visit. The first two come with the app, the others when
 * they are first opened. All their words are in `english.json`.
 */
export const dailyScreens = {
  'app.loading': LoadingScreen,
  'app.before-home': BeforeHomeScreen,
  'app.splash': () => import('../accounts/splash/SplashNewScreen.vue'),
  'app.building-check-in-guest': () => import('../home/checkIn/CheckInScreen.vue'),
  'app.home': () => import('../outlets/HomeScreen.vue'),
  'app.store': () => import('../store/StoreScreen.vue'),
  'app.store-basket': () => import('../basket/BasketScreen.vue'),
  'app.store-checkout': () => import('../checkout/CheckoutScreen.vue'),
  'app.scan': () => import('../scan/ScanScreen.vue'),
  'app.latest-order': () => import('../placedOrders/LatestOrderScreen.vue'),
  'app.payment': wallet,
  'app.payment-adyen': wallet,
  'app.payment-freedompay': wallet,
  'app.payment-judopay': wallet,
  'app.payment-multisafepay': wallet,
  'app.payment-nets': wallet,
  'app.payment-razorpay': wallet,
  'app.payment-worldline': wallet,
  'app.payment-worldlineblue': wallet,
  'app.payment-worldlineswiss': wallet,
} satisfies Partial<Record<RouteName, ScreenOf>>
