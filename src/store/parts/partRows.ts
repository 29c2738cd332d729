import type { ItemGroup } from '../../catalogue/menu/itemGroups'
import type { MenuItem, MenuSubcategory } from '../../catalogue/records/menu'
import type { MealDeal } from '../../catalogue/records/promotions'

/** One row of the page. */
type PartRow =
  /** `leads`: a tap leads to the group alone, or back from there. */
  | { kind: 'heading'; group: ItemGroup; leads: 'on' | 'back' | null }
  | { kind: 'dish'; item: MenuItem; isWide: boolean }
  /** The dishes of the group stand side by side. */
  | { kind: 'group'; group: ItemGroup }
  | { kind: 'deal'; deal: MealDeal }

const LIST = 1

/** A part shows all its groups, or the one that was chosen. */
export function partRows(
  part: Pick<MenuSubcategory, 'displayStyle' | 'mealDeals'> | null,
  groups: readonly ItemGroup[],
  chosen: ItemGroup | null,
): PartRow[] {
  if (!part) return []
  const isWide = part.displayStyle !== LIST
  const dishes = ({ menuItems }: ItemGroup) =>
    menuItems.map((item): PartRow => ({ kind: 'dish', item, isWide }))
  if (chosen) return [{ kind: 'heading', group: chosen, leads: 'back' }, ...dishes(chosen)]

  const isSideBySide = groups.length > 1 && part.displayStyle <= 0
  const rows = groups.flatMap((group): PartRow[] => {
    if (groups.length === 1) return dishes(group)
    const heading: PartRow = { kind: 'heading', group, leads: isSideBySide ? 'on' : null }
    return isSideBySide ? [heading, { kind: 'group', group }] : [heading, ...dishes(group)]
  })
  return [...rows, ...(part.mealDeals ?? []).map((deal): PartRow => ({ kind: 'deal', deal }))]
}

export function keyOf(row: PartRow): string {
  if (row.kind === 'dish') return `dish ${row.item.id}`
  return row.kind === 'deal' ? `deal ${row.deal.id}` : `${row.kind} ${row.group.id}`
}
