import type { MenuItem, MenuSubcategory, StoreMenu } from '../records/menu'

/** The result of a scan: parts of a menu, or single dishes. */
export type Scanned =
  | { readonly subcategoryIds: readonly number[] }
  | { readonly menuItemIds: readonly number[] }

interface Menus {
  getMenuSubcategory: (id: number) => MenuSubcategory | null
  getMenuItem: (id: number) => MenuItem | null
}

const NAME = 'Items'
/** Id of a part with scanned dishes, which no part of a kitchen has. */
const SCANNED_DISHES = Number.MAX_SAFE_INTEGER

/** The scanned parts or dishes as a menu, as the kitchen has them now. */
export function scannedMenu(scanned: Scanned, menus: Menus, storeId: number): StoreMenu {
  const isThere = <Found>(found: Found | null) => found !== null
  const menuSubcategories =
    'subcategoryIds' in scanned
      ? scanned.subcategoryIds.map(menus.getMenuSubcategory).filter(isThere)
      : [partOf(scanned.menuItemIds.map(menus.getMenuItem).filter(isThere))]
  return [{ id: -1, name: NAME, storeId, menuSubcategories }]
}

const partOf = (menuItems: MenuItem[]): MenuSubcategory => ({
  id: SCANNED_DISHES,
  name: NAME,
  menuItems,
  imageFilePath: '',
  maxNumberItemsAllowedPerBasket: -1,
  displayStyle: 1,
  menuCategoryId: -1,
  buildingIdList: [],
})
