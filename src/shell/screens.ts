import type { Component } from 'vue'
import type { RouteName } from '../foundation/routes'

type Load = () => Promise<{ default: Component }>

/** The component of each screen, loaded on the first visit. */
export const screens: Partial<Record<RouteName, Load>> = {
  'app.loading': () => import('./LoadingScreen.vue'),
  'app.before-home': () => import('../home/landing/BeforeHomeScreen.vue'),
  'app.splash': () => import('../accounts/splash/SplashNewScreen.vue'),
  'app.splash-email': () => import('../accounts/splash/SplashScreen.vue'),
  'app.collect-canteen': () => import('../accounts/splash/CollectCanteenScreen.vue'),
  'app.register': () => import('../accounts/register/RegisterScreen.vue'),
}
