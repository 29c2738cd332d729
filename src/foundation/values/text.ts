/** Title case for headings of alerts, in any language: each word's first letter large, the others small. */
export function capitalizeFirstLetter(text: string): string {
  return text.replace(
    /[\p{L}\p{N}_]\S*/gu,
    (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase(),
  )
}

export function zeroPad(value: string | number, width: number, fill?: string): string {
  const text = String(value)
  return (fill || '0').repeat(Math.max(width - text.length, 0)) + text
}

/** Like `zeroPad`, for values that may be no number: those are shown as they are. */
export function numberFixedLen<Value extends string | number>(value: Value, length: number): string | Value {
  const number = parseInt(String(value), 10)
  return Number.isNaN(number) || Number.isNaN(length) ? value : zeroPad(number, length)
}

const reversed = (text: string) => Array.from(text).reduce((back, letter) => letter + back, '')

/** Whether a password contains a personal detail, forwards or backwards. */
export function compareWithContains(detail: string, text: string): boolean {
  if (!detail || !text) return false
  return [detail, reversed(detail)].some((needle) => text.toLowerCase().includes(needle.toLowerCase()))
}

/** Whether a password is a personal detail, forwards or backwards. */
export function compareWithEquals(detail: string, text: string): boolean {
  if (!detail || !text) return false
  return [detail, reversed(detail)].some((needle) => text.toLowerCase() === needle.toLowerCase())
}

export function isJsonString(text: string): boolean {
  try {
    JSON.parse(text)
    return true
  } catch {
    return false
  }
}

/** 1 when `a` is newer, -1 when older, 0 when equal or when either isn't numbers joined by dots. 1.2 is older than 1.2.0. */
export function versionCompare(a: string, b: string): -1 | 0 | 1 {
  const [left, right] = [a.split('.'), b.split('.')]
  if (![...left, ...right].every((part) => /^\d+$/.test(part))) return 0
  for (const [index, part] of left.entries()) {
    const other = right[index]
    if (other === undefined) return 1
    if (Number(part) !== Number(other)) return Number(part) > Number(other) ? 1 : -1
  }
  return left.length < right.length ? -1 : 0
}

/** `#ff8000` as `255,128,0`, the form that `rgba()` takes; undefined for anything but six digits. */
export function hexToRgb(colour: string): string | undefined {
  const digits = /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(colour)
  return digits
    ?.slice(1)
    .map((pair) => parseInt(pair, 16))
    .join(',')
}

/** A British number as it is written abroad, and whatever follows it; any other text as it is. */
export function ukPhoneBeautifier(text: string): string {
  return text.replace(/^(\d)(\d{5})\s*(\d{5})/, '+44 ($1)$2 $3')
}
