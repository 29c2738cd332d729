import type { Component } from 'vue'
import type { RouteName } from '../foundation/routes'

type Load = () => Promise<{ default: Component }>

/** The component of each screen, loaded on the first visit. */
export const screens: Partial<Record<RouteName, Load>> = {
  'app.loading': () => import('./LoadingScreen.vue'),
}
