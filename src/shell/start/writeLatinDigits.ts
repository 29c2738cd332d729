/** The last four bits of each of these digits are its value. */
const ownDigits = /[٠-٩۰-۹０-９]/g
const numbers = '[inputmode="numeric"], [inputmode="decimal"], [inputmode="tel"], [type="tel"]'

const isForNumbers = (field: EventTarget | null): field is HTMLInputElement =>
  field instanceof HTMLInputElement && field.matches(numbers)

/** Keyboards of some languages type digits of their own. Amounts, codes and phone numbers are read in Latin ones. */
export function writeLatinDigits(page: Node): void {
  const rewrite = (event: Event) => {
    const { target: field } = event
    // What a Japanese keyboard still composes must stay: it would write it once more.
    if (!isForNumbers(field) || (event as InputEvent).isComposing) return
    const text = field.value
      .replace(ownDigits, (digit) => String(digit.charCodeAt(0) & 15))
      .replace('٫', '.')
      .replaceAll('٬', ',')
    if (text === field.value) return
    const { selectionEnd } = field
    field.value = text
    field.setSelectionRange(selectionEnd, selectionEnd)
  }
  const tellComposed = ({ target: field }: Event) => {
    if (isForNumbers(field)) field.dispatchEvent(new Event('input', { bubbles: true }))
  }
  // On its way down, before the field's own screen reads it.
  page.addEventListener('input', rewrite, true)
  page.addEventListener('compositionend', tellComposed, true)
}
