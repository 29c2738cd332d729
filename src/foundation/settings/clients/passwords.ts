/** Short names of the client Marlow, which its people like to put into passwords. */
const marlow = ['mrlw', 'mlw']

/** Terms that no password may contain. In lower case, at least three letters each. */
export const COMMON_PASSWORD_TERMS: readonly string[] = [
  'gdpr',
  'visa',
  'master',
  'opec',
  'online',
  ...marlow,
]
