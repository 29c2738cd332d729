import { handleInput } from '../../foundation/http/handleInput'
import { compareWithContains, compareWithEquals } from '../../foundation/values/text'
import type { TextKey } from '../../foundation/texts/keys'
import type { Refusal } from '../../foundation/texts/refusal'
import { COMMON_PASSWORD_TERMS } from '../../foundation/settings/clients/passwords'

/** Rules for passwords. True: the password breaks the rule. */
export interface PasswordRuleFlags {
  tooFewCharacters: boolean
  noLetter: boolean
  noDigit: boolean
  noSymbol: boolean
  passwordHasCommonPhrase: boolean
  passwordHasCommonSequence: boolean
  passwordHasRepeatedPattern: boolean
  passwordContainsPersonalInfo: boolean
}

/** The owner of a password, as typed. */
export interface PasswordOwner {
  firstName: string
  lastName: string
  email: string
}

/** Lengths in UTF-16 code units. */
const SHORTEST = 12
const LONGEST = 32

export function brokenRules(password: string, owner: PasswordOwner): PasswordRuleFlags {
  return {
    tooFewCharacters: password.length < SHORTEST,
    noLetter: !/[A-Za-z]/.test(password),
    noDigit: !/[0-9]/.test(password),
    noSymbol: !/[!-/:-@[-`{-~]/.test(password),
    passwordHasCommonPhrase: checkPasswordHasCommonPhrase(password),
    passwordHasCommonSequence: checkPasswordHasCommonSequence(password),
    passwordHasRepeatedPattern: checkPasswordHasRepeatedPattern(password),
    passwordContainsPersonalInfo: containsPersonalInfo(password, owner),
  }
}

function containsPersonalInfo(password: string, owner: PasswordOwner): boolean {
  const firstName = handleInput(owner.firstName)
  const lastName = handleInput(owner.lastName)
  const email = handleInput(owner.email)
  const details = [firstName, lastName, email, email.split('@')[0]!]
  // "J" with "Smith" needs no check of its own, since it contains "Smith". Only the two initials are left.
  const initials = firstName.charAt(0) + lastName.charAt(0)
  return (
    details.some((detail) => compareWithContains(detail, password)) || compareWithEquals(initials, password)
  )
}

/** The most important reason why the password is refused. Null: it is good. */
export function firstRefusal(password: string, flags: PasswordRuleFlags): Refusal | null {
  const tooWeak = flags.noDigit || flags.noLetter || flags.noSymbol
  const reasons: [refused: boolean, message: TextKey, title?: TextKey][] = [
    [flags.tooFewCharacters, 'YOUR_PASSWORD_MUST_BE_AT_LEAST_12_CHARACTERS_LONG', 'PASSWORD_LENGTH'],
    [password.length > LONGEST, 'YOUR_PASSWORD_MUST_BE_LESS_THAN_32_CHARACTERS_LONG', 'PASSWORD_LENGTH'],
    [tooWeak, 'YOUR_PASSWORD_MUST_HAVE_AT_LEAST_ONE_LETTER_ONE_NUMBER_AND_ONE_SPECIAL_CHARACTER'],
    [flags.passwordHasCommonPhrase, 'YOUR_PASSWORD_MUST_NOT_CONTAIN_COMMONLY_KNOWN_ACRONYMS_OR_TERMS'],
    [
      flags.passwordHasCommonSequence,
      'YOUR_PASSWORD_MUST_NOT_CONTAIN_COMMON_KEYBOARD_CHARACTERS_OR_NUMERICAL_SEQUENCES',
    ],
    [flags.passwordHasRepeatedPattern, 'YOUR_PASSWORD_MUST_NOT_HAVE_REPEATED_PATTERNS'],
    [flags.passwordContainsPersonalInfo, 'YOUR_PASSWORD_MUST_NOT_CONTAIN_ANY_OF_YOUR_PERSONAL_INFORMATION'],
  ]
  const reason = reasons.find(([refused]) => refused)
  return reason ? { message: reason[1], title: reason[2] ?? 'PASSWORD_STRENGTH' } : null
}

/** Sequences that passwords may not contain. Only this direction counts, and a row doesn't go on at its beginning. */
const KEYBOARD_SEQUENCES = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm', '1234567890', 'abcdefghijklmnopqrstuvwxyz']

function checkPasswordHasCommonPhrase(password: string): boolean {
  const text = password.toLowerCase()
  return COMMON_PASSWORD_TERMS.some((term) => text.includes(term))
}

/** Whether four neighbours of a keyboard row, of the digits or of the alphabet stand together. */
function checkPasswordHasCommonSequence(password: string): boolean {
  return pieces(password, 4).some((piece) => KEYBOARD_SEQUENCES.some((row) => row.includes(piece)))
}

/** Whether the same three characters occur three times without overlapping. */
function checkPasswordHasRepeatedPattern(password: string): boolean {
  const found = new Map<string, { times: number; end: number }>()
  return pieces(password, 3).some((piece, start) => {
    const before = found.get(piece)
    if (before && start < before.end) return false
    const times = (before?.times ?? 0) + 1
    found.set(piece, { times, end: start + 3 })
    return times === 3
  })
}

/** Every run of `length` characters, by its place. */
function pieces(password: string, length: number): string[] {
  const text = password.toLowerCase()
  const places = Math.max(text.length - length + 1, 0)
  return Array.from({ length: places }, (_, start) => text.slice(start, start + length))
}
