import type { CustomerChanges } from '../../customer/CustomerService'
import { validateEmail } from '../../foundation/values/validation'
import type { Refusal } from '../../foundation/texts/refusal'
import { nameRefusal } from '../register/registerForm'

/** The choice "another site" in the list of sites. It leads to the search for one. */
export const ANOTHER_SITE = -1

/** Whether a text looks like an e-mail address: something, an "@", and a domain of two parts. */
export function looksLikeEmail(text: string): boolean {
  const at = text.indexOf('@')
  const domain = text.slice(at + 1)
  const point = domain.indexOf('.')
  return at > 0 && point > 0 && point < domain.length - 1
}

/** Code of the texts in a language. All kinds of English share theirs. */
export const languageOf = (code: string): string => (code.includes('en') ? 'en' : code)

/** Why the changes can't be saved. Null: they can. */
export function firstProblem(changes: CustomerChanges, emailWarning: boolean): Refusal | null {
  const { firstName, lastName, email } = changes
  return (
    (firstName === undefined ? null : nameRefusal('firstName', firstName)) ??
    (lastName === undefined ? null : nameRefusal('lastName', lastName)) ??
    (emailWarning || email !== undefined ? emailRefusal(email, emailWarning) : null)
  )
}

function emailRefusal(email = '', emailWarning: boolean): Refusal | null {
  if (!emailWarning && !email) return { title: 'EMAIL', message: 'PLEASE_ENTER_YOUR_EMAIL_ADDRESS' }
  if (!emailWarning && validateEmail(email)) return null
  return { title: 'EMAIL', message: 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS' }
}

/** Changes that are still unsaved once `sent` has arrived: the person may have gone on meanwhile. */
export function withoutSaved(changes: CustomerChanges, sent: CustomerChanges): CustomerChanges {
  const value = (record: CustomerChanges, key: string) => record[key as keyof CustomerChanges]
  return Object.fromEntries(Object.entries(changes).filter(([key, now]) => now !== value(sent, key)))
}
