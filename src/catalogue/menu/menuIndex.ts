import type { MenuCategory, MenuItem, MenuItemLevel, MenuSubcategory, StoreMenu } from '../records/menu'

interface Tables {
  categories: MenuCategory
  subcategories: MenuSubcategory
  items: MenuItem
  levels: MenuItemLevel
}

export type MenuTable = keyof Tables
export type EntryOf<Table extends MenuTable> = Tables[Table]

/** The entries of a store's menu by their ids. */
export type MenuIndex = { readonly [Table in MenuTable]: ReadonlyMap<number, Tables[Table]> }

/**
 * Makes the index of a menu. What has left it since `before` stays, and can't be ordered any more: baskets and orders
 * still name it.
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
