import type { MenuSubcategory } from '../records/menu'
import { partKey } from './menuParts'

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

/** Tells by its parts whether a menu is still the one for which somebody wanted no chooser. */
export const chooserKey = (parts: readonly Pick<MenuSubcategory, 'id'>[]): string =>
  parts
    .filter(({ id }) => id > -1)
    .map(({ id }) => String(id))
    .toSorted()
    .join(',')
