import { shallowUniqueArray } from '../../foundation/values/lists'

/** One thing that a code names. `text`: all that was scanned, in case nothing has the code alone. */
export interface SingleCode {
  kind: 'item' | 'subcategory' | 'tillBasket' | 'any'
  code: string
  text: string
}

export interface CodeList {
  kind: 'items' | 'subcategories'
  codes: readonly string[]
}

type ScannedCode = SingleCode | CodeList

/** What a code stands for, by the parameter of a printed link. If a link has several, the first of this list counts. */
const kinds = {
  itemCode: 'item',
  itemCodes: 'items',
  subcategoryCode: 'subcategory',
  subcategoryCodes: 'subcategories',
  eposCartCode: 'tillBasket',
} as const

/** What a scanned text asks for: it may be a link, its parameters alone, or a bare code. */
export function readScannedCode(scanned: string): ScannedCode {
  const text = scanned.trim()
  const [address = '', query = address] = text.split('?')
  const values = new URLSearchParams(query)
  for (const [name, kind] of Object.entries(kinds)) {
    const value = values.get(name)?.trim()
    if (!value) continue
    if (kind !== 'items' && kind !== 'subcategories') return { kind, code: value, text }
    return { kind, codes: shallowUniqueArray(value.split(',').map((code) => code.trim())).filter(Boolean) }
  }
  return { kind: 'any', code: text, text }
}

/** What the action log calls a scanned list. */
export const listLabel = (scanned: string): string =>
  readScannedCode(scanned).kind === 'items' ? 'multiple item codes' : 'multiple subcategories'

/** An entry of a list, which may be a link of its own. */
export function entryOf(entry: string, kind: 'item' | 'subcategory'): SingleCode {
  const read = readScannedCode(entry)
  return 'codes' in read ? { kind, code: entry, text: entry } : { ...read, kind }
}

/** Several codes as one text that `readScannedCode` can read. A single code stays as it is. */
export const textOf = (codes: readonly string[], kind: 'itemCodes' | 'subcategoryCodes'): string =>
  codes.length > 1 ? new URLSearchParams({ [kind]: codes.join(',') }).toString() : (codes[0] ?? '')
