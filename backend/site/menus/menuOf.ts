/*
 * Turns a nested outline of categories, parts and dishes into the records of a menu. A first pass
 * flattens the dishes to settle upsells and groups, a second walks the outline and counts ids
 * upwards. Both passes must meet the dishes in the same order, or upsells would point at the wrong
 * ones.
 */
import type { Dish, ServedAtTimes } from './dishes'
import { itemOf } from './itemOf'

type Categories = Record<string, Record<string, Dish[] | ServedAtTimes>>

/** An outlet's menu, with ids that follow from the outlet's own and the place on the menu. */
export function menuOf(storeId: number, categories: Categories) {
  // Dishes count from here: outlet 14 starts at 14000, so its first dish is 14001.
  let items = storeId * 1000
  let subcategories = storeId * 100
  const dishes = Object.values(categories).flatMap((parts) => Object.values(parts).flatMap(dishesOf))
  // Must run before the second pass raises items. The names in goesWith have to be dishes of this
  // same menu.
  const idOf = (name: string) => items + 1 + dishes.findIndex((dish) => dish.name === name)
  // Worked out at once, while items still holds its starting value, and kept by name, so a dish
  // name should occur once per menu.
  const suggested = new Map(dishes.map(({ name, goesWith = [] }) => [name, goesWith.map(idOf)]))
  const groups = [...new Set(dishes.map(({ group }) => group))]
  // Dishes without a group share one undefined entry in groups, which takes up a position too.
  const groupOf = ({ group }: Dish) =>
    group
      ? { id: storeId * 100 + groups.indexOf(group), name: group, ordinality: groups.indexOf(group) }
      : null
  // Outlet 14 gets categories 141 and 142; ten fit before the numbers of outlet 15 begin.
  return Object.entries(categories).map(([name, parts], at) => ({
    id: storeId * 10 + at + 1,
    name,
    menuSubcategories: Object.entries(parts).map(([part, served]) => {
      const id = ++subcategories
      // Splits the dishes from the serving times, such as dayOfWeek, so that the times alone are
      // spread into the part's record. A plain list has none.
      const { dishes: _dishes, ...when }: Partial<ServedAtTimes> = Array.isArray(served) ? {} : served
      const menuItems = dishesOf(served).map((dish) => ({
        ...itemOf(dish, ++items, id),
        menuItemGroup: groupOf(dish),
        suggestedUpsells: suggested.get(dish.name)!.map((suggestedMenuItemId) => ({ suggestedMenuItemId })),
      }))
      // A part borrows the picture of its first dish, and has null when it holds no dishes.
      return { id, name: part, photoFilename: menuItems[0]?.photoFilename ?? null, ...when, menuItems }
    }),
  }))
}

const dishesOf = (served: Dish[] | ServedAtTimes) => (Array.isArray(served) ? served : served.dishes)

export type MenuRecord = ReturnType<typeof menuOf>
