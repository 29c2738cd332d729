import { convertToTimeString, getDateString } from '../../foundation/values/time'

/** A time as a field for date and time has it, by the phone's clock. */
export function fieldTime(time: number | undefined): string {
  const date = new Date(time ?? NaN)
  if (isNaN(date.getTime())) return ''
  return `${getDateString(date)}T${convertToTimeString(date.getHours(), date.getMinutes(), 1)}`
}

/** The time in a field; undefined while the field is incomplete. */
export const timeOfField = (text: string): number | undefined => new Date(text).getTime() || undefined
