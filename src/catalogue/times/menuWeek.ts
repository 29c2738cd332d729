/** How many Mondays have begun after `from`, up to and with the day of `to`. */
export function weeksBetween(from: Date, to: Date): number {
  // In universal time every day has 24 hours, also where the clock changes.
  const weekOf = (date: Date) =>
    Math.floor((Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000 + 3) / 7)
  return weekOf(to) - weekOf(from)
}

/** The week of a rotating menu (from 1) on the date `to`, when it was `week` on the date `from`. */
export function weekAfter(week: number, totalWeeks: number, from: Date, to: Date): number {
  return ((week - 1 + weeksBetween(from, to)) % totalWeeks) + 1
}
