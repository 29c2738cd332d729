import type { TextKey } from '../../foundation/texts/keys'
import type { PasswordRuleFlags } from './policy'

type Rule = readonly [flag: keyof PasswordRuleFlags, text: TextKey]

/** The rules for every password. They always show, with a tick once they are met. */
export const needs: readonly Rule[] = [
  ['tooFewCharacters', 'MUST_BE_AT_LEAST_12_CHARACTERS_LONG'],
  ['noLetter', 'MUST_HAVE_ONE_LETTER'],
  ['noDigit', 'MUST_HAVE_ONE_NUMBER'],
  ['noSymbol', 'MUST_HAVE_ONE_SPECIAL_CHARACTER'],
]

/** Weaknesses that a password may have. Each shows as long as it is there. */
export const weaknesses: readonly Rule[] = [
  ['passwordHasCommonPhrase', 'MUST_NOT_CONTAIN_COMMONLY_KNOWN_ACRONYMS_OR_TERMS'],
  ['passwordHasCommonSequence', 'SHOULD_NOT_CONTAIN_COMMON_KEYBOARD_CHARACTERS_OR_NUMERICAL_SEQUENCES'],
  ['passwordHasRepeatedPattern', 'SHOULD_NOT_HAVE_REPEATED_PATTERNS'],
  ['passwordContainsPersonalInfo', 'SHOULD_NOT_CONTAIN_ANY_OF_YOUR_PERSONAL_INFORMATION'],
]
