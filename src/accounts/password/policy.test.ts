/*
 * Pins down which message a password gets first and which flags `brokenRules` raises for it.
 * `refusal` joins the two functions: the flags for a password and its owner go into
 * `firstRefusal`, and undefined means that the password is accepted.
 */
import { expect, test } from 'vitest'
import { brokenRules, firstRefusal } from './policy'

const jo = { firstName: 'Jo', lastName: 'Marsh', email: 'pat.k@corp.test' }
const nobody = { firstName: '', lastName: '', email: '' }

const refusal = (password: string, owner = jo) =>
  firstRefusal(password, brokenRules(password, owner))?.message

const length = 'YOUR_PASSWORD_MUST_BE_AT_LEAST_12_CHARACTERS_LONG'
const strength = 'YOUR_PASSWORD_MUST_HAVE_AT_LEAST_ONE_LETTER_ONE_NUMBER_AND_ONE_SPECIAL_CHARACTER'
const term = 'YOUR_PASSWORD_MUST_NOT_CONTAIN_COMMONLY_KNOWN_ACRONYMS_OR_TERMS'
const sequence = 'YOUR_PASSWORD_MUST_NOT_CONTAIN_COMMON_KEYBOARD_CHARACTERS_OR_NUMERICAL_SEQUENCES'
const repetition = 'YOUR_PASSWORD_MUST_NOT_HAVE_REPEATED_PATTERNS'
const personal = 'YOUR_PASSWORD_MUST_NOT_CONTAIN_ANY_OF_YOUR_PERSONAL_INFORMATION'

// The first four have 12, 11, 32 and 33 characters, so 12 and 32 are still accepted. '7890' ends a
// row, while '8901' would have to run past its end. Seven dashes hold two separate groups of
// three, nine hold three. The last three passwords contain the owner's details backwards.
test.each([
  ['Tr7!hedge-wk', undefined],
  ['Tr7!hedge-w', length],
  ['Tr7!hedge-wkuv%zeb;nox,ftiy.gdap', undefined],
  ['Tr7!hedge-wkuv%zeb;nox,ftiy.gdapq', 'YOUR_PASSWORD_MUST_BE_LESS_THAN_32_CHARACTERS_LONG'],
  ['Tr7 hedge wkq', strength],
  ['Trx!hedge-wk', strength],
  ['éü7!éüö-ßä8ø', strength],
  ['Tr7!heVISAdg', term],
  ['Tr7!hedg7890', sequence],
  ['Tr7!hedg8901', undefined],
  ['Tr7!hedg4321', undefined],
  ['Tr7!hedgQwEr', sequence],
  ['Tr7!hedgrewq', undefined],
  ['k3$wk3$wk3$w', repetition],
  ['7!-------hedg', undefined],
  ['7!---------ed', repetition],
  ['Tr7!hedkojwx', personal],
  ['Tr7!HSRAMedg', personal],
  ['Tr7!K.TAPedg', personal],
])('judges %s', (password, expected) => {
  expect(refusal(password)).toBe(expected)
})

test('knows the owner by what was typed', () => {
  const found = (password: string, owner: object) =>
    brokenRules(password, { ...nobody, ...owner }).passwordContainsPersonalInfo
  expect(found('Tr7!hedkojwx', {})).toBe(false)
  // The space typed after the name belongs to it: 'oj' matches 'jo' backwards, but not 'jo ' with
  // its space.
  expect(found('Tr7!hedkojwx', { firstName: 'Jo ' })).toBe(false)
  expect(found('Tr7!jo hedge', { firstName: 'Jo ' })).toBe(true)
  // These two letters count as the whole password, but not inside a longer one.
  expect(found('mJ', jo)).toBe(true)
  expect(found('Tr7!mJ-hedge', jo)).toBe(false)
})

test('an empty password only lacks what every password needs', () => {
  expect(brokenRules('', jo)).toEqual({
    tooFewCharacters: true,
    noLetter: true,
    noDigit: true,
    noSymbol: true,
    passwordHasCommonPhrase: false,
    passwordHasCommonSequence: false,
    passwordHasRepeatedPattern: false,
    passwordContainsPersonalInfo: false,
  })
})
