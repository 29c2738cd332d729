import { partKey } from '../../catalogue/menu/menuParts'
import type { MenuSubcategory } from '../../catalogue/records/menu'

/** The part that shows after the menu has changed: the same one, its counterpart on another day, or the first. */
export function keptPart(
  parts: readonly MenuSubcategory[],
  before: MenuSubcategory | null,
): MenuSubcategory | null {
  const same = before && parts.find((part) => partKey(part) === partKey(before))
  const variant = before?.commonMenuId && parts.find((part) => part.commonMenuId === before.commonMenuId)
  return same || variant || parts[0] || null
}
