/** Whatever may stand between the dots of an address: no blank, no mark that nobody sees, nothing that ends it. */
const part = String.raw`[^\s\p{C}@.,;:<>()[\]\\"]+`
const email = new RegExp(`^${part}(?:\\.${part})*@(?:${part}\\.)+(?:\\p{L}{2,63}|xn--[a-z\\d-]+)$`, 'iu')

/** Tells a slip of the finger from an address. Whether there is such an address, the backend knows. */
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
