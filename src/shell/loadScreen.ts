import type { Component } from 'vue'
import type { RouteName } from '../foundation/navigation/routes'
import { screens, type Load } from './screens'

const placeholder: Load = () => import('./ComingSoonScreen.vue')

/** Fetches a screen on the first visit. Afterwards it is there at once. */
export async function loadScreen(name: RouteName): Promise<Component> {
  const screen = screens[name] ?? placeholder
  if (typeof screen !== 'function') return screen
  return (screens[name] = (await (screen as Load)()).default)
}
