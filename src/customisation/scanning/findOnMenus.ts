/*
 * Turns a scanned code into a dish or a part of the menu, using only menus that are already
 * loaded. Dishes are tried before parts, and a till's code matches neither.
 */
import type { MenuItem, MenuSubcategory } from '../../catalogue/records/menu'
import type { Services } from '../../foundation/services'
import type { SingleCode } from './scannedCode'

export type Found = { storeId: number } & (
  | { kind: 'item'; item: MenuItem; levelId: number }
  | { kind: 'subcategory'; subcategory: MenuSubcategory }
)

/** What a code stands for on the loaded menus: first in this store, then in the others of the site. */
export function findOnMenus(
  { menus }: Services,
  { kind, code, text }: SingleCode,
  storeId: number,
): Found | null {
  // A 13-digit code that starts with 0 is also tried without it: `0123456789012` becomes
  // `123456789012`. Other lengths stay as they are.
  const names = [code, text, code.replace(/^0(?=\d{12}$)/, '')]
  const level =
    (kind === 'item' || kind === 'any') &&
    find(names, storeId, {
      byCode: (name, where) => menus.getMenuItemLevelByQrCode(name, where),
      storeOf: (found) => menus.getStoreIdOfMenuItemLevel(found),
    })
  // A level whose item is missing doesn't count; a code of kind `any` may still name a part.
  const item = level ? menus.getMenuItem(level.found.menuItemId) : null
  if (level && item) return { kind: 'item', item, levelId: level.found.id, storeId: level.storeId }
  const part =
    (kind === 'subcategory' || kind === 'any') &&
    find(names, storeId, {
      byCode: (name, where) => menus.getMenuSubcategoryByQrCode(name, where),
      storeOf: (found) => menus.getStoreIdOfMenuSubcategory(found),
    })
  return part ? { kind: 'subcategory', subcategory: part.found, storeId: part.storeId } : null
}

interface Table<Entry> {
  byCode: (code: string, storeId?: number) => Entry | null
  storeOf: (entry: Entry) => number | null
}

function find<Entry>(names: readonly string[], storeId: number, { byCode, storeOf }: Table<Entry>) {
  // All spellings are tried in this store before any is tried elsewhere, so its own match wins. An
  // entry without a known owner is passed over.
  for (const where of [storeId, undefined])
    for (const name of names) {
      const found = byCode(name, where)
      const owner = found && (where ?? storeOf(found))
      if (owner) return { found, storeId: owner }
    }
  return null
}
