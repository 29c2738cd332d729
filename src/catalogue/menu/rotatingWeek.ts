import { startOfWeek } from '../../foundation/week'
import type { MenuSubcategory } from '../records/menu'

const WEEK = 7 * 86_400_000

/** Mondays between the download of a menu and now. */
export function weeksSince(downloaded: number | null, now: Date): number {
  if (downloaded === null) return 0
  const distance = startOfWeek(now).getTime() - startOfWeek(new Date(downloaded)).getTime()
  // Rounded, since weeks with a change of the clock are an hour off.
  return Math.round(distance / WEEK)
}

export interface MenuWeeks {
  /** The week that is served now, from 1; 0 when the menu doesn't rotate. */
  baseWeek: number
  totalWeeks: number
}

/** The backend marks its subcategories with the week that was current at the download. */
export function menuWeeks(subcategories: readonly MenuSubcategory[], weeks: number): MenuWeeks {
  const rotating = subcategories.filter(
    ({ week, hideFromCustomer, id }) => week && !hideFromCustomer && id > 0,
  )
  const totalWeeks = Math.max(0, ...subcategories.map(({ week }) => week ?? 0))
  const last = rotating.at(-1)?.week
  if (!last || !totalWeeks) return { baseWeek: 0, totalWeeks }
  return { baseWeek: (last + weeks) % totalWeeks || totalWeeks, totalWeeks }
}
