const localPart = /[\w-]+(?:[.'’][\w-]+)*/
const domain = /(?:[\w-]+\.)*\w[\w-]{0,66}\.[a-z]{2,6}(?:\.[a-z]{2})?/
const email = new RegExp(`^${localPart.source}@${domain.source}$`, 'i')

export function validateEmail(text: string): boolean {
  return email.test(text)
}

const phone = /^\+?[\d\s./]*\(?\d{1,4}\)?[\d\s./-]*$/

/** Any country's way to write a phone number. */
export function validateGenericPhone(value: string | number | null | undefined): boolean {
  const text = String(value || '')
  return text.length >= 7 && phone.test(text)
}
