import { handleInput } from '../../foundation/http/handleInput'
import { validateEmail } from '../../foundation/values/validation'
import type { Refusal } from '../../foundation/texts/refusal'
import { firstRefusal, type PasswordRuleFlags } from '../password/policy'

/** The form for a new account. */
export interface RegisterData {
  email: string
  firstName: string
  lastName: string
  password: string
}

export type RegisterField = keyof RegisterData

/** The fields in the order in which their problems are told. */
export const checkedFields: readonly RegisterField[] = ['firstName', 'lastName', 'email', 'password']

/** The form as the backend gets it: the password stays as typed. */
export function cleaned({ email, firstName, lastName, password }: RegisterData): RegisterData {
  return {
    email: addressIn(handleInput(email)),
    firstName: handleInput(firstName).trim(),
    lastName: handleInput(lastName).trim(),
    password,
  }
}

/** The e-mail address in a text. Empty: it can't be one yet. */
function addressIn(text: string): string {
  const address = text.trim()
  return /^[^\s@]+@[^\s@]+$/.test(address) ? address : ''
}

/** Problems of a cleaned form by field; null: the field is good. */
export function refusals(
  form: RegisterData,
  flags: PasswordRuleFlags,
): Record<RegisterField, Refusal | null> {
  return {
    firstName: nameRefusal('firstName', form.firstName),
    lastName: nameRefusal('lastName', form.lastName),
    email: emailRefusal(form.email),
    password: form.password
      ? firstRefusal(form.password, flags)
      : { title: 'PASSWORD', message: 'PLEASE_ENTER_A_PASSWORD' },
  }
}

const nameTexts = {
  firstName: {
    title: 'FIRST_NAME',
    missing: 'PLEASE_ENTER_YOUR_FIRST_NAME',
    short: 'PLEASE_ENTER_A_VALID_FIRST_NAME_OF_AT_LEAST_TWO_LETTERS',
  },
  lastName: {
    title: 'LAST_NAME',
    missing: 'PLEASE_ENTER_YOUR_LAST_NAME',
    short: 'PLEASE_ENTER_A_VALID_LAST_NAME_OF_AT_LEAST_TWO_LETTERS',
  },
} as const

export function nameRefusal(field: keyof typeof nameTexts, name: string): Refusal | null {
  const { title, missing, short } = nameTexts[field]
  if (name.length >= 2) return null
  return { title, message: name ? short : missing }
}

function emailRefusal(email: string): Refusal | null {
  if (!email) return { title: 'EMAIL', message: 'PLEASE_ENTER_YOUR_EMAIL_ADDRESS' }
  if (validateEmail(email)) return null
  return { title: 'INVALID_EMAIL', message: 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS' }
}
