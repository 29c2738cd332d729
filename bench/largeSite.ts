/*
 * Enlarges a site in place, so that screens can be measured with many outlets, dishes, modifiers
 * or favourites. Harbour House is the building with id 1, by which its outlets are found. Outlets
 * that are merely added have no menu; addKitchens also gives each one a renumbered copy of a menu
 * and then fills all of them, and markDishes needs a menu for every outlet of the building.
 */
import { choice } from '../backend/site/menus/choices'
import type { MenuRecord } from '../backend/site/menus/menuOf'
import { itemNamed } from '../backend/site/offers'
import type { Site } from '../backend/site/site'
import { fillMenu } from './largeMenu'
import { personAt } from '../testing/people'

/** Gives Harbour House as many outlets more, each like one that it has. Their menus are empty. */
export function addOutlets({ stores }: Site, count: number): void {
  const models = stores.filter(({ buildingIdList }) => buildingIdList.includes(1))
  for (let added = 0; added < count; added += 1) {
    const model = models[added % models.length]!
    // The ids start at 1000 in each call, so a second call on the same site would repeat them.
    const id = 1000 + added
    stores.push({ ...model, id, name: `${model.name} ${added + 1}`, ordinality: id })
  }
}

/** Lets people choose among sixty toppings of one dish, and of nothing else. */
export function addModifiers({ menus }: Site): void {
  const toppings = Array.from({ length: 60 }, (_, index): [string, number] => [`Topping ${index + 1}`, 30])
  const group = choice(1190, 'Toppings', { min: 0, max: 0 }, toppings)
  menus.get(11)!.modifiers.push(group)
  const dish = itemNamed(menus, 11, 'Turkey club')
  dish.menuItemModifierGroups = []
  // The dish holds no more than the group's id; the group itself stands among the modifiers of the
  // same outlet's menu.
  dish.menuItemModifierGroupsMultipleSelect = [{ modifierGroup: { id: group.id }, ordinality: 1 }]
}

/** Gives Harbour House so many outlets in all, with as many dishes each. */
export function addKitchens(site: Site, outlets: number, dishes: number): void {
  const own = site.stores.filter(({ buildingIdList }) => buildingIdList.includes(1))
  addOutlets(site, outlets - own.length)
  const kitchens = own.map(({ id }) => site.menus.get(id)!)
  for (const [at, { id }] of site.stores
    .filter(({ buildingIdList }) => buildingIdList.includes(1))
    .entries()) {
    // This is the menu of the outlet that the new one was copied from, as both lists go round in
    // the same order. With 3 outlets at first, the one with id 1004 stands at place 7, and 7 % 3
    // is 1, like 4 % 3 in addOutlets.
    const model = kitchens[at % kitchens.length]!
    if (!site.menus.has(id)) site.menus.set(id, { ...model, menu: renumbered(model.menu, id) })
    fillMenu(site, id, dishes)
  }
}

const renumbered = (menu: MenuRecord, storeId: number): MenuRecord =>
  menu.map((category, at) => ({
    ...category,
    id: storeId * 10 + at,
    menuSubcategories: category.menuSubcategories.map((part, place) => {
      // Each level adds digits to the id above it: in outlet 1000, the first part of the second
      // category is 100010, its fourth dish 10001003. Ids stay distinct up to ten categories, ten
      // parts in each, a hundred dishes in a part and ten levels of a dish.
      const menuSubcategoryId = storeId * 100 + at * 10 + place
      const menuItems = part.menuItems.map((item, index) => {
        const id = menuSubcategoryId * 100 + index
        const menuItemLevels = item.menuItemLevels.map((level, size) => ({ ...level, id: id * 10 + size }))
        return { ...item, id, menuSubcategoryId, menuItemLevels }
      })
      return { ...part, id: menuSubcategoryId, menuItems }
    }),
  }))

/** Maya likes the first dishes of all outlets that are hers. */
export function markDishes({ accounts, menus, stores }: Site, count: number): void {
  const here = stores.filter(({ buildingIdList }) => buildingIdList.includes(1))
  const parts = here.flatMap(({ id }) => menus.get(id)!.menu.flatMap((one) => one.menuSubcategories))
  const dishes = parts.flatMap(({ menuItems }) => menuItems.map(({ id }) => id))
  personAt({ accounts }, 'Maya').favouriteItems = dishes.slice(0, count)
}
