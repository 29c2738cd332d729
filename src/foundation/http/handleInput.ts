/** Elements whose content nobody is meant to read. */
const unread = 'script, style, template, title, noscript, iframe, svg, math, xmp, noembed, noframes'

/** Plain text of what a person typed: markup goes, scripts go with their content, `&amp;` becomes `&`. */
export function handleInput(input: string | number | boolean | null | undefined): string {
  const text = String(input ?? '')
  const hasMarkup = /<|&[#a-z]/i.test(text)
  return hasMarkup ? readable(text) : text
}

/** The text of some markup. Nothing in a document that is only parsed runs or loads. */
function readable(html: string): string {
  const { body } = new DOMParser().parseFromString(`<body>${html}`, 'text/html')
  for (const element of body.querySelectorAll(unread)) element.remove()
  return body.textContent
}
