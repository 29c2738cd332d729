import type { Component } from 'vue'
import type { RouteName } from '../foundation/navigation/routes'
import { withLaterTexts } from '../foundation/texts/laterTexts'
import { dailyScreens, type Load } from './dailyScreens'

const fetched: Partial<Record<RouteName, Component>> = {}

/** The list of all but the daily ones. It comes with their words. */
export const otherScreens = async () => (await withLaterTexts(() => import('./screens'))).screens

/** Fetches a screen on the first visit. Afterwards it is there at once. */
export async function loadScreen(name: RouteName): Promise<Component> {
  return (fetched[name] ??= await fetchScreen(name))
}

async function fetchScreen(name: RouteName): Promise<Component> {
  const screen = isDaily(name) ? dailyScreens[name] : (await otherScreens())[name]
  return typeof screen === 'function' ? (await (screen as Load)()).default : screen
}

const isDaily = (name: RouteName): name is keyof typeof dailyScreens => name in dailyScreens
