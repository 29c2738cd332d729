import type { MenuCategory, MenuItem, MenuItemLevel, MenuSubcategory, StoreMenu } from '../records/menu'

interface Tables {
  categories: MenuCategory
  subcategories: MenuSubcategory
  items: MenuItem
  levels: MenuItemLevel
}

export type MenuTable = keyof Tables
export type EntryOf<Table extends MenuTable> = Tables[Table]

/** Everything on a store's menu by its id. */
export type MenuIndex = { readonly [Table in MenuTable]: ReadonlyMap<number, Tables[Table]> }

/**
 * Baskets and orders still name what has left the menu since `before`: it stays, and can't be ordered any more.
 */
export function indexMenu(menu: StoreMenu, before?: MenuIndex): MenuIndex {
  const subcategories = menu.flatMap((category) => category.menuSubcategories)
  const items = subcategories.flatMap((subcategory) => (subcategory.mealDeal ? [] : subcategory.menuItems))
  const levels = items.flatMap((item) => item.menuItemLevels)
  return {
    categories: byId(menu, before?.categories),
    subcategories: byId(subcategories, before?.subcategories),
    items: byId(items, before?.items, (item) => ({
      ...soldOut(item),
      menuItemLevels: item.menuItemLevels.map(soldOut),
    })),
    levels: byId(levels, before?.levels, soldOut),
  }
}

const soldOut = <Entry extends { hidden: boolean }>(entry: Entry): Entry => ({ ...entry, hidden: true })

function byId<Entry extends { id: number }>(
  entries: readonly Entry[],
  before: ReadonlyMap<number, Entry> | undefined,
  leave: (entry: Entry) => Entry = (entry) => entry,
): ReadonlyMap<number, Entry> {
  const table = new Map<number, Entry>()
  for (const entry of entries) table.set(entry.id, entry)
  for (const [id, entry] of before ?? []) if (!table.has(id)) table.set(id, leave(entry))
  return table
}
