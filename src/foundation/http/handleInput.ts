import DOMPurify from 'dompurify'

/** Plain text of what a person typed: markup goes, scripts go with their content, `&amp;` becomes `&`. */
export function handleInput(input: string | number | boolean | null | undefined): string {
  const text = String(input ?? '')
  const hasMarkup = /<|&[#a-z]/i.test(text)
  return hasMarkup ? (DOMPurify.sanitize(text, { RETURN_DOM_FRAGMENT: true })?.textContent ?? '') : text
}
