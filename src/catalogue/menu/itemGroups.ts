import type { MenuItem, MenuSubcategory } from '../records/menu'
import { homeOf } from './menuLookUps'

/** Dishes that stand under one heading. */
export interface ItemGroup {
  id: number
  name: string
  ordinality: number
  /** Dishes of the group, with those that are sold out last. */
  menuItems: MenuItem[]
}

const LAST = 9999

interface GroupNames {
  /** Heading of dishes without a group. */
  other: string
  subcategoryName(id: number): string | undefined
}

/**
 * Dishes of a subcategory under their headings. Where several subcategories stand together, dishes without a group keep
 * to their own.
 */
export function itemGroups({ id, menuItems }: MenuSubcategory, names: GroupNames): ItemGroup[] {
  const isMixed = id < 0 && menuItems.some(({ menuItemGroup }) => menuItemGroup)
  const headingOf = (item: MenuItem) => {
    const home = isMixed ? homeOf(item) : 0
    return { id: -(home || 1), name: (home && names.subcategoryName(home)) || names.other, ordinality: LAST }
  }
  const groups = new Map<number, ItemGroup>()
  for (const item of menuItems) {
    const { id: groupId, name, ordinality = 0 } = item.menuItemGroup ?? headingOf(item)
    const group = groups.get(groupId) ?? { id: groupId, name, ordinality, menuItems: [] }
    groups.set(groupId, group)
    group.menuItems.push(item)
  }
  return [...groups.values()]
    .map((group) => ({
      ...group,
      menuItems: group.menuItems.toSorted((a, b) => Number(a.hidden) - Number(b.hidden)),
    }))
    .toSorted((a, b) => a.ordinality - b.ordinality)
}
