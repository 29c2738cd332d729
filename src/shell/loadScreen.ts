import type { Component } from 'vue'
import type { RouteName } from '../foundation/navigation/routes'
import { withLaterTexts } from '../foundation/texts/laterTexts'
import { screens, type Load } from './screens'

const placeholder: Load = () => import('./ComingSoonScreen.vue')

/** Screens of nearly every visit, which find all their words in `english.json`. */
export const dailyScreens: ReadonlySet<RouteName> = new Set<RouteName>([
  'app.home',
  'app.store',
  'app.store-basket',
  'app.store-checkout',
  'app.payment',
  'app.latest-order',
])

/** Fetches a screen on the first visit. Afterwards it is there at once. */
export async function loadScreen(name: RouteName): Promise<Component> {
  const screen = screens[name] ?? placeholder
  if (typeof screen !== 'function') return screen
  const load = screen as Load
  const code = await (dailyScreens.has(name) ? load() : withLaterTexts(load))
  return (screens[name] = code.default)
}
