/*
 * Builds menu records for tests by passing small samples through the app's own builders, so they
 * have the shape that the app works with. A level is wrapped in an item, an item in a subcategory
 * and that in a menu, and the built record is taken out again at the end.
 */
import type { ModifierGroups } from '../src/catalogue/items/choiceGroups'
import { buildMenu } from '../src/catalogue/menu/buildMenu'
import type { MenuContext } from '../src/catalogue/menu/menuContext'
import { buildModifierGroups } from '../src/catalogue/menu/modifierGroups'
import type { MenuItem, MenuItemLevel, MenuSubcategory, Received } from '../src/catalogue/records/menu'
import type { Modifier, ModifierGroup } from '../src/catalogue/records/modifiers'
import type { Store } from '../src/catalogue/records/store'

/** A customer without roles or favourites, at a store that asks for nothing special. */
export const anybody: MenuContext = {
  store: { id: 1, bottleDeposits: true } as Store,
  buildingId: 7,
  buildingRoleId: null,
  customerGroupIds: [],
  favouriteItemIds: new Set(),
  language: 'en',
  outOfStock: 'Out of Stock',
  imgUrl: 'images',
  defaultImage: 'default.png',
  imageHostPath: 'food',
}

export function sampleSubcategory(
  subcategory: Received<MenuSubcategory>,
  context: Partial<MenuContext> = {},
): MenuSubcategory {
  // The ids 1 and 10 are defaults for the wrapping; an id in the sample replaces the 10.
  const menu = buildMenu([{ id: 1, menuSubcategories: [{ id: 10, ...subcategory }] }], {
    ...anybody,
    ...context,
  })
  return menu[0]!.menuSubcategories[0]!
}

/** An item as the app reads it. Levels get ids from 1 on. */
export function sampleItem(item: Received<MenuItem>, context: Partial<MenuContext> = {}): MenuItem {
  // Two levels without ids get 1 and 2, while an id of their own wins. An item without levels
  // passes undefined on to the builder.
  const menuItemLevels = item.menuItemLevels?.map((level, index) => ({ id: index + 1, ...level }))
  // The numbered levels come after `...item`, or the ones without ids would replace them.
  return sampleSubcategory({ menuItems: [{ id: 100, name: 'Dish', ...item, menuItemLevels }] }, context)
    .menuItems[0]!
}

export const sampleLevel = (
  level: Received<MenuItemLevel>,
  context: Partial<MenuContext> = {},
): MenuItemLevel => sampleItem({ menuItemLevels: [level] }, context).menuItemLevels[0]!

type SampleGroup = Omit<Received<ModifierGroup>, 'modifiers'> & { modifiers: Received<Modifier>[] }

export function sampleGroups(...groups: SampleGroup[]): ModifierGroups {
  // Keyed by id, so of two groups with the same id the later one stays.
  return new Map(buildModifierGroups(groups, 'en').map((group) => [group.id, group]))
}

/** Links to groups of which one modifier is chosen (`single`), and of which several are (`several`). */
export function links(single: number[], several: number[] = []): Received<MenuItem> {
  // Holds only ids: `links([5], [6])` names groups 5 and 6, whose contents must come from
  // elsewhere, such as `sampleGroups`.
  return {
    menuItemModifierGroups: single.map((id) => ({ modifierGroup: { id } })),
    menuItemModifierGroupsMultipleSelect: several.map((id) => ({ modifierGroup: { id } })),
  }
}
