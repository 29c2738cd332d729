const DAY = 86_400_000

/** The week of the calendar on the wall (ISO 8601), with the year that it counts to. */
export function getWeekNumber(date: Date): [year: number, week: number] {
  const day = new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()))
  // A week belongs to the year of its Thursday.
  day.setUTCDate(day.getUTCDate() + 4 - (day.getUTCDay() || 7))
  const year = day.getUTCFullYear()
  return [year, Math.ceil(((day.getTime() - Date.UTC(year, 0)) / DAY + 1) / 7)]
}

/** Monday 0:00:00 of the date's week. */
export function startOfWeek(date: Date): Date {
  const monday = new Date(date)
  monday.setDate(date.getDate() + 1 - (date.getDay() || 7))
  monday.setHours(0, 0, 0)
  return monday
}
