const address = String.raw`(?:https?:\/\/.)?(?:www\.)?[-a-zA-Z0-9@:%._+~#=]{2,256}\.[a-z]{2,63}\b[-a-zA-Z0-9@:%_+.~#?&/=]*`
const wholeAddress = new RegExp(`^${address}$`)
const anyAddress = new RegExp(address)

/** The text when it is one address, else the empty text. Names of screens (`app.store`) pass too, and callers go there. */
export function matchFullUrl(text: string): string {
  return wholeAddress.test(text) ? text : ''
}

export const holdsUrl = (text: string): boolean => anyAddress.test(text)

const markdownLink = /^\[[^\]]+\]\(([^()\s]+)\)$/
const paragraphWithOneLink =
  /^<p(?:\s[^<>]*)?><a\s(?:[^<>]*\s)?href=(?:"([^"<>]*)"|'([^'<>]*)')[^<>]*>(?:(?!<\/?a\b|<\/p>).)+<\/a><\/p>$/i

/** The address of a rich text that is one link and nothing else; else the empty text. */
export function matchMarkDownUrl(text: string): string {
  const markdown = markdownLink.exec(text)
  if (markdown) return matchFullUrl(markdown[1]!)
  const paragraph = paragraphWithOneLink.exec(text)
  return matchFullUrl((paragraph?.[1] ?? paragraph?.[2] ?? '').replaceAll(' ', '%20'))
}

/** Turns the first picture that is written out in markdown into an image element. */
export function matchAndConvertBase64ToHtmlImage(text: string): string {
  return text.replace(/!\[\]\((data:image\/[^;]+;base64[^"]+)\)/, '<img src="$1">')
}

/** The parameters of an address, as written: nothing is decoded. */
export function queryToObject(link: string): Record<string, string | undefined> {
  const query = link.slice(link.indexOf('?') + 1)
  const pairs = query.split('&').filter(Boolean)
  return Object.fromEntries(pairs.map((pair) => pair.split('=', 2)))
}

/** What a path gives for the `:names` of a pattern; false when it doesn't fit. */
export function routeMatch(pattern: string, path: string): Record<string, string> | false {
  if (!pattern || !path) return false
  if (pattern === path) return {}
  const names = pattern.split('/')
  const values = path.split('/')
  const fits =
    names.length === values.length && names.every((name, i) => name.startsWith(':') || name === values[i])
  if (!fits) return false
  return Object.fromEntries(
    names.flatMap((name, i) => (name.startsWith(':') ? [[name.slice(1), values[i]!]] : [])),
  )
}

/** Links that the phone passes on to another app. */
const forOtherApps = /^(?:market:\/\/|mailto:|tel:|sms:)/i

/** Where a link opens. What has no known beginning is a web address without its `http://`. */
export function linkTarget(link: string): { address: string; where: 'inApp' | 'system' } {
  if (forOtherApps.test(link)) return { address: link, where: 'system' }
  if (!/^https?:\/\//i.test(link)) return { address: `http://${link}`, where: 'system' }
  return { address: link, where: link.includes('market://') ? 'system' : 'inApp' }
}

/** The same machine under another name: to the browser, the host of a stranger. */
export const neighbour = (origin: string, name: string): string =>
  origin.replace(/\/\/[^:/]+/, `//${name}.localhost`)
