import { partKey } from '../../catalogue/menu/menuParts'
import type { MenuSubcategory } from '../../catalogue/records/menu'

/**
 * What stays before the person when the menu changes: the same part, else what takes its place on another day, else
 * the first.
 */
export function keptPart(
  parts: readonly MenuSubcategory[],
  before: MenuSubcategory | null,
): MenuSubcategory | null {
  const same = before && parts.find((part) => partKey(part) === partKey(before))
  const variant = before?.commonMenuId && parts.find((part) => part.commonMenuId === before.commonMenuId)
  return same || variant || parts[0] || null
}
