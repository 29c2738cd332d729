import { onceEach } from './onceEach'
import { zeroPad } from './text'

const names: Readonly<Record<string, Intl.DateTimeFormatOptions>> = {
  EEEE: { weekday: 'long' },
  EEE: { weekday: 'short' },
  MMMM: { month: 'long' },
  MMM: { month: 'short' },
}

/** Making a format takes longer than using it a hundred times. */
const patternOf = onceEach((languageAndPart: string) => {
  const [language, part] = languageAndPart.split(' ') as [string, string]
  // In some languages, the months would be those of another calendar.
  return new Intl.DateTimeFormat(language, { ...names[part], calendar: 'gregory' })
})

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

/** Usual English names come without what the browser knows of languages: loading that holds a first screen back. */
function nameOf(date: Date, part: string, language: string): string {
  if (language !== 'en' || part === 'MMMM') return patternOf(`${language} ${part}`).format(date)
  if (part === 'EEEE') return weekdays[date.getDay()]!
  const [weekday, month] = date.toDateString().split(' ')
  return (part === 'EEE' ? weekday : month)!
}

/**
 * A date in a fixed order with the names of the language: `EEE dd MMM` gives `Mon 04 Jan`. Knows EEEE, EEE, dd, d,
 * MMMM, MMM, yyyy, yy, HH, H, hh, h, mm and mma, which is mm with am or pm; all else stays as it is. Empty for no date.
 */
export function dateText(date: Date, pattern: string, language: string): string {
  if (isNaN(date.getTime())) return ''
  return pattern.replace(/EEEE?|dd?|MMMM?|yyyy|yy|HH?|hh?|mma?/g, (part) => {
    if (names[part]) return nameOf(date, part, language)
    if (part.startsWith('mm'))
      return zeroPad(date.getMinutes(), 2) + (part === 'mm' ? '' : date.getHours() < 12 ? ' am' : ' pm')
    if (part.startsWith('H')) return zeroPad(date.getHours(), part.length)
    if (part.startsWith('h')) return zeroPad(date.getHours() % 12 || 12, part.length)
    if (part.startsWith('y')) return String(date.getFullYear()).slice(-part.length)
    return zeroPad(date.getDate(), part.length)
  })
}
