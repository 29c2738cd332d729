import { dateText } from '../../foundation/values/dateText'

const outside = /[\u{100}-\u{10ffff}]/gu

/** Printers take control codes for commands, and know no letters above FF. */
export const printable = (text: string | null | undefined): string =>
  (text ?? '').replace(/[^\P{Cc}\n]/gu, '').replace(outside, '?')

/** A time in the language of the app, or in English where the printer lacks its letters. */
export function printableTime(time: number | null | undefined, language: string): string {
  const pattern = 'HH:mm EEE dd MMM yyyy'
  const date = new Date(time ?? NaN)
  const text = dateText(date, pattern, language)
  return text === printable(text) ? text : dateText(date, pattern, 'en')
}
