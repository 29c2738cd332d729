export interface TitlePart {
  text: string
  marked: boolean
}

/** A title in parts: those that are words of the query are marked, inside longer words too. Only ASCII words count. */
export function highlight(title: string, query: string): TitlePart[] {
  const words = query
    .replace(/[^a-z0-9 ]/gi, '')
    .split(' ')
    .filter(Boolean)
  if (!words.length) return [{ text: title, marked: false }]
  const longestFirst = words.toSorted((a, b) => b.length - a.length).join('|')
  return title
    .split(new RegExp(`((?:${longestFirst}) ?)`, 'i'))
    .map((text, index) => ({ text, marked: index % 2 === 1 }))
    .filter(({ text }) => text)
}
