import type { MenuItem, MenuItemLevel, MenuSubcategory, StoreMenu } from '../records/menu'

/** Subcategories of a menu, without meal deals. */
export function subcategoriesOf(menu: StoreMenu): MenuSubcategory[] {
  return menu.flatMap((category) => category.menuSubcategories).filter((subcategory) => !subcategory.mealDeal)
}

export const levelsOf = (menu: StoreMenu): MenuItemLevel[] =>
  subcategoriesOf(menu).flatMap(({ menuItems }) => menuItems.flatMap(({ menuItemLevels }) => menuItemLevels))

/** Id of the part of the menu that serves an item, whatever other part lists it too. */
export const homeOf = (item: Pick<MenuItem, 'trueSubcategoryId' | 'menuSubcategoryId'>): number =>
  item.trueSubcategoryId || item.menuSubcategoryId

/** Dishes by the id of their sizes: some come back in other parts, for other days or for meetings. */
export function itemsByLevel(menu: StoreMenu): ReadonlyMap<number, readonly MenuItem[]> {
  const items = new Map<number, MenuItem[]>()
  for (const item of subcategoriesOf(menu).flatMap(({ menuItems }) => menuItems))
    for (const { id } of item.menuItemLevels) {
      const others = items.get(id)
      if (others) others.push(item)
      else items.set(id, [item])
    }
  return items
}

/** The first item of a menu that has the level on the weekday, 0 for Sunday; null: on any day. */
export function itemOfLevel(menu: StoreMenu, levelId: number, weekday: number | null): MenuItem | null {
  const items = subcategoriesOf(menu)
    .filter(({ dayOfWeek }) => weekday === null || typeof dayOfWeek !== 'number' || dayOfWeek % 7 === weekday)
    .flatMap(({ menuItems }) => menuItems)
  return items.find((item) => item.menuItemLevels.some(({ id }) => id === levelId)) ?? null
}

export function levelWithCode(
  menus: readonly StoreMenu[],
  code: string,
  buildingId: number | null,
): MenuItemLevel | null {
  const levels = menus
    .flatMap(levelsOf)
    .filter((level) => level.qrCode === code || level.qrCodes?.includes(code))
  return firstInBuilding(levels, buildingId)
}

/** The subcategory with a code, which is its id. */
export function subcategoryWithCode(
  menus: readonly StoreMenu[],
  code: string | number,
  buildingId: number | null,
): MenuSubcategory | null {
  const subcategories = menus
    .flat()
    .flatMap((category) => category.menuSubcategories)
    .filter(({ id }) => String(id) === String(code))
  return firstInBuilding(subcategories, buildingId)
}

interface Placed {
  id: number
  buildingIdList?: number[]
}

/** The entry in the building with the lowest id, so that a code that was given twice always means the same. */
function firstInBuilding<Entry extends Placed>(
  entries: readonly Entry[],
  buildingId: number | null,
): Entry | null {
  const here = entries.filter(
    ({ buildingIdList }) => buildingId !== null && buildingIdList?.includes(buildingId),
  )
  return here.toSorted((a, b) => a.id - b.id)[0] ?? null
}
