import { getTimes } from '../../foundation/values/lists'
import type { MenuSubcategory } from '../records/menu'

/** Number of Mondays that have begun after `from`, up to and with the day of `to`. */
function weeksBetween(from: Date, to: Date): number {
  // Every day has 24 hours in universal time, also where the clock changes.
  const weekOf = (date: Date) =>
    Math.floor((Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000 + 3) / 7)
  return weekOf(to) - weekOf(from)
}

/** The week of a rotating menu (from 1) on the date `to`, when it was `week` on the date `from`. */
export function weekAfter(week: number, totalWeeks: number, from: Date, to: Date): number {
  return ((week - 1 + weeksBetween(from, to)) % totalWeeks) + 1
}

export interface MenuWeeks {
  /** The week that is served now, from 1; 0 when the menu doesn't rotate. */
  baseWeek: number
  totalWeeks: number
}

type Rotating = Pick<MenuSubcategory, 'id' | 'week' | 'hideFromCustomer'>

/**
 * Weeks of a rotating menu. The backend hides the subcategories of all but the one that was current at the download.
 */
export function menuWeeks(subcategories: readonly Rotating[], downloaded: Date, now: Date): MenuWeeks {
  const totalWeeks = Math.max(0, ...subcategories.map(({ week }) => week ?? 0))
  const isOfWeek = (week: number) => subcategories.some((each) => each.week === week)
  const week =
    subcategories.findLast((each) => each.week && !each.hideFromCustomer && each.id > 0)?.week ??
    // A menu with all weeks hidden is in a week for which the kitchen has nothing of its own.
    getTimes(1, totalWeeks).find((each) => !isOfWeek(each))
  return { baseWeek: week ? weekAfter(week, totalWeeks, downloaded, now) : 0, totalWeeks }
}
