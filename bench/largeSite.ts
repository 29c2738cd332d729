import { choice } from '../backend/site/menus/choices'
import { itemNamed } from '../backend/site/offers'
import type { Site } from '../backend/site/site'

/** Gives Harbour House as many outlets more, each like one that it has. Their menus are empty. */
export function addOutlets({ stores }: Site, count: number): void {
  const models = stores.filter(({ buildingIdList }) => buildingIdList.includes(1))
  for (let added = 0; added < count; added += 1) {
    const model = models[added % models.length]!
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
  dish.menuItemModifierGroupsMultipleSelect = [{ modifierGroup: { id: group.id }, ordinality: 1 }]
}
