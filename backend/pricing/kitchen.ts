/*
 * Flattens an outlet's nested menu into two maps, sizes by level id and choices by modifier id, so
 * that a line is priced by lookups. Each entry keeps its parents beside it, as later steps need
 * the dish, category or group.
 */
import type { KitchenMenu } from '../site/menus'

/** An outlet's menu by the ids that orders name, at the prices of a role. */
export function kitchenOf({ menu, modifiers }: Pick<KitchenMenu, 'menu' | 'modifiers'>, role = 0) {
  // The role's price goes into a copy of the level, so the site's menu stays fit for other roles.
  // A role price of 0 counts; only a missing one falls back to the level's own.
  const sizes = menu.flatMap((category) =>
    category.menuSubcategories.flatMap((part) =>
      part.menuItems.flatMap((dish) =>
        dish.menuItemLevels.map((level) => ({
          level: { ...level, price: level.priceGroups?.[role] ?? level.price },
          dish,
          part,
          category: category.name,
        })),
      ),
    ),
  )
  // Should an id occur twice, the last entry wins in the map.
  const choices = modifiers.flatMap((group) => group.modifiers.map((modifier) => ({ modifier, group })))
  return {
    sizes: new Map(sizes.map((size) => [size.level.id, size])),
    choices: new Map(choices.map((choice) => [choice.modifier.id, choice])),
  }
}

export type Kitchen = ReturnType<typeof kitchenOf>
export type SizeOnMenu = Kitchen['sizes'] extends Map<number, infer Entry> ? Entry : never
