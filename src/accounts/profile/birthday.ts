/** A day of any year. Months count from 0. */
export interface Birthday {
  day: number
  month: number
}

/** The date in a leap year, which has all days. */
export const dateOf = ({ day, month }: Birthday): Date => new Date(2024, month, day)

export const daysIn = (month: number): number => dateOf({ day: 0, month: month + 1 }).getDate()
