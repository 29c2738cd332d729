/** Keeps the first letter and the name of the domain: `maya@post.example.org` becomes `mxxx@xxxx.example`. */
export function maskEmail(email: string): string {
  const [name = '', domain] = email.split('@')
  const masked = name.charAt(0) + 'x'.repeat(Math.max(name.length - 1, 0))
  if (domain === undefined) return masked
  const [first = '', second] = domain.split('.')
  return `${masked}@${'x'.repeat(first.length)}${second === undefined ? '' : `.${second}`}`
}

/** Keeps the last four digits of each group. */
export function maskPhone(phone: string): string {
  return phone.replace(/\d(?=\d{4})/g, 'X')
}
