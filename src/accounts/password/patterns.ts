import { COMMON_PASSWORD_TERMS } from '../../foundation/settings/clients/passwords'

/** Sequences that passwords may not contain. Only this direction counts, and a row doesn't go on at its beginning. */
const KEYBOARD_SEQUENCES = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm', '1234567890', 'abcdefghijklmnopqrstuvwxyz']

export function checkPasswordHasCommonPhrase(password: string): boolean {
  const text = password.toLowerCase()
  return COMMON_PASSWORD_TERMS.some((term) => text.includes(term))
}

/** Whether four neighbours of a keyboard row, of the digits or of the alphabet stand together. */
export function checkPasswordHasCommonSequence(password: string): boolean {
  return pieces(password, 4).some((piece) => KEYBOARD_SEQUENCES.some((row) => row.includes(piece)))
}

/** Whether the same three characters occur three times without overlapping. */
export function checkPasswordHasRepeatedPattern(password: string): boolean {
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
