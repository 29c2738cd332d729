/** The last four bits of each of these digits are its value. */
const ownDigits = /[٠-٩۰-۹０-９]/g
const numbers = '[inputmode="numeric"], [inputmode="decimal"], [inputmode="tel"], [type="tel"]'

/** Keyboards of some languages type digits of their own. Amounts, codes and phone numbers are read in Latin ones. */
export function writeLatinDigits(page: Node): void {
  const rewrite = ({ target }: Event) => {
    if (!(target instanceof HTMLInputElement) || !target.matches(numbers)) return
    const text = target.value
      .replace(ownDigits, (digit) => String(digit.charCodeAt(0) & 15))
      .replace('٫', '.')
      .replaceAll('٬', ',')
    if (text === target.value) return
    const { selectionEnd } = target
    target.value = text
    target.setSelectionRange(selectionEnd, selectionEnd)
  }
  // On its way down, before the field's own screen reads it.
  page.addEventListener('input', rewrite, true)
}
