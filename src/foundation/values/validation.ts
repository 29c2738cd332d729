const localPart = /[\w-]+(?:[.'’][\w-]+)*/
const domain = /(?:[\w-]+\.)*\w[\w-]{0,66}\.[a-z]{2,6}(?:\.[a-z]{2})?/
const email = new RegExp(`^${localPart.source}@${domain.source}$`, 'i')

export function validateEmail(text: string): boolean {
  return email.test(text)
}

/** Two runs of digits side by side would make a long text be tried at every place where they could meet. */
const phone = /^\+?(?:[\s./]*\d|[\d\s./]*(?:\d\)|\(\d{1,4}\)?))[\d\s./-]*$/

/** Any country's way to write a phone number. */
export function validateGenericPhone(value: string | number | null | undefined): boolean {
  const text = String(value || '')
  return text.length >= 7 && phone.test(text)
}
