import type { MenuItem, Received } from '../../../src/catalogue/records/menu'
import type { AllergenEntry, Contamination } from '../../../src/catalogue/records/nutrition'
import type { Modifier, ModifierGroup } from '../../../src/catalogue/records/modifiers'
import { picture, type PictureName } from '../pictures'

/** One line of an outlet's menu, as its kitchen would write it. */
export interface Dish {
  name: string
  description: string
  /** In the lowest unit of the outlet's currency. */
  price: number
  picture: PictureName
  kcal: number
  /** Grams of CO2e. */
  carbon?: number
  /** Without what its choices bring. */
  contains?: AllergenName[]
  mayContain?: AllergenName[]
  diet?: 'vegetarian' | 'vegan'
  popular?: boolean
  soldOut?: boolean
  /** `price` is for a kilogram, and people fill their plate themselves. */
  byWeight?: boolean
  alcohol?: number
  /** Earns points, and rewards pay for it. */
  loyalty?: boolean
  /** For the bottle, where the outlet takes deposits. */
  deposit?: number
  /** How many the kitchen still has. */
  left?: number
  /** Dishes of the same menu that are suggested with it. */
  goesWith?: string[]
  /** The name of the size that `price` and `kcal` are for, and further sizes. */
  sizes?: [first: string, ...more: Size[]]
  /** Exactly one of each group must be chosen; the first modifier stands at the start. */
  oneOf?: ModifierGroupRecord[]
  /** Any number up to each group's limit. */
  anyOf?: ModifierGroupRecord[]
  fr?: { name: string; description?: string }
}

export interface Size {
  name: string
  price: number
  kcal: number
}

/** The allergens that a menu must name, by their ids. */
export const allergenIds = {
  celery: 1,
  gluten: 2,
  crustaceans: 3,
  eggs: 4,
  fish: 5,
  lupin: 6,
  milk: 7,
  molluscs: 8,
  mustard: 9,
  nuts: 10,
  peanuts: 11,
  sesame: 12,
  soya: 13,
  sulphites: 14,
  /** Kinds of nuts. */
  almonds: 15,
  walnuts: 16,
}

export type AllergenName = keyof typeof allergenIds

type ModifierRecord = Partial<Modifier> & Pick<Modifier, 'id' | 'name' | 'price'>

export interface ModifierGroupRecord extends Partial<Omit<ModifierGroup, 'modifiers'>> {
  id: number
  name: string
  modifiers: ModifierRecord[]
}

/** `id` is the group's; its modifiers are numbered after it. */
export function choice(
  id: number,
  name: string,
  limits: { min: number; max: number },
  modifiers: [name: string, price: number, contains?: AllergenName[]][],
): ModifierGroupRecord {
  return {
    id,
    name,
    minLimit: limits.min,
    maxLimit: limits.max,
    modifiers: modifiers.map(([label, price, contains = []], at) => ({
      id: id * 100 + at + 1,
      name: label,
      price,
      ordinality: at + 1,
      maxQuantity: 1,
      isActive: true,
      allergens: allergens(contains, 1),
    })),
  }
}

/** The group, in which `modifier` asks a further question once it is chosen. */
export function asking(
  group: ModifierGroupRecord,
  modifier: string,
  question: ModifierGroupRecord,
): ModifierGroupRecord {
  const nested = { modifierGroupId: question.id, defaultModifierId: question.modifiers[0]!.id }
  return {
    ...group,
    modifiers: group.modifiers.map((each) =>
      each.name === modifier ? { ...each, nestedModifierGroups: [nested] } : each,
    ),
  }
}

/** What a kitchen serves on one day (from 1 for Monday), or in one week of a menu that rotates. */
interface ServedAtTimes {
  dishes: Dish[]
  dayOfWeek?: number
  week?: number
  /** Its week isn't the present one. */
  hideFromCustomer?: boolean
  /** How many of its dishes one customer may have in a day. */
  maxNumberItemsAllowedPerBasket?: number
}

type Categories = Record<string, Record<string, Dish[] | ServedAtTimes>>

/** An outlet's menu, with ids that follow from the outlet's own and the place on the menu. */
export function menuOf(storeId: number, categories: Categories) {
  let items = storeId * 1000
  let subcategories = storeId * 100
  const dishes = Object.values(categories).flatMap((parts) => Object.values(parts).flatMap(dishesOf))
  const idOf = (name: string) => items + 1 + dishes.findIndex((dish) => dish.name === name)
  const suggested = new Map(dishes.map(({ name, goesWith = [] }) => [name, goesWith.map(idOf)]))
  return Object.entries(categories).map(([name, parts], at) => ({
    id: storeId * 10 + at + 1,
    name,
    menuSubcategories: Object.entries(parts).map(([part, served]) => {
      const id = ++subcategories
      const { dishes: _dishes, ...when }: Partial<ServedAtTimes> = Array.isArray(served) ? {} : served
      const menuItems = dishesOf(served).map((dish) => ({
        ...itemOf(dish, ++items, id),
        suggestedUpsells: suggested.get(dish.name)!.map((suggestedMenuItemId) => ({ suggestedMenuItemId })),
      }))
      return { id, name: part, ...when, menuItems }
    }),
  }))
}

const dishesOf = (served: Dish[] | ServedAtTimes) => (Array.isArray(served) ? served : served.dishes)

export type MenuRecord = ReturnType<typeof menuOf>

function itemOf(dish: Dish, id: number, menuSubcategoryId: number) {
  const [first = '', ...more] = dish.sizes ?? []
  const preselected = (dish.oneOf ?? []).flatMap(({ modifiers }) => modifiers[0]?.allergens ?? [])
  return {
    id,
    menuSubcategoryId,
    name: dish.name,
    description: dish.description,
    photoFilename: picture(dish.picture),
    popular: dish.popular ?? false,
    carbonFootprint: dish.carbon ?? 0,
    alcoholABV: dish.alcohol ?? 0,
    loyalty: dish.loyalty ?? false,
    priceByWeight: dish.byWeight ?? false,
    showForWeighAndPay: dish.byWeight ?? false,
    activeAllergens: [...new Set([...allergens(dish.contains, 1), ...preselected].map((one) => one.id))],
    menuItemModifierGroups: (dish.oneOf ?? []).map((group, at) => ({
      modifierGroup: { id: group.id },
      defaultModifier: { id: group.modifiers[0]!.id },
      ordinality: at + 1,
    })),
    menuItemModifierGroupsMultipleSelect: (dish.anyOf ?? []).map((group, at) => ({
      modifierGroup: { id: group.id },
      ordinality: (dish.oneOf?.length ?? 0) + at + 1,
    })),
    menuItemLevels: [{ name: first, price: dish.price, kcal: dish.kcal }, ...more].map((size, at) => ({
      id: id * 10 + at + 1,
      name: size.name,
      price: size.price,
      ...(dish.byWeight && { netWeightUnit: 'kg' }),
      hidden: dish.soldOut ?? false,
      ...(dish.left !== undefined && { inventoryLevel: dish.left, toggleHideActive: true }),
      recycleDeposit: dish.deposit ?? 0,
      cateringDeposit: 0,
      qrCode: `SITE-${id * 10 + at + 1}`,
      carbonFootprint: dish.carbon ?? 0,
      energyLevels: [{ id: 4, name: 'Energy', unit: 'Kcal', amount: size.kcal }],
      allergens: [...allergens(dish.contains, 1), ...allergens(dish.mayContain, 2)],
      cuisines: cuisines(dish),
      dietaryLabels: labels(dish),
    })),
    ...(dish.fr && { fr: dish.fr }),
  } satisfies Received<MenuItem>
}

const allergens = (names: AllergenName[] = [], contamination: Contamination): AllergenEntry[] =>
  names.map((name) => ({ id: allergenIds[name], contamination }))

/** What is vegan is vegetarian too. */
function labels({ diet }: Dish) {
  const ids = diet === 'vegan' ? [1, 2] : diet === 'vegetarian' ? [1] : []
  return ids.map((id) => ({ id, type: 1 }))
}

/** A dish counts as what its picture shows. */
function cuisines(dish: Dish) {
  const ids: Partial<Record<PictureName, number>> = {
    salad: 1,
    sandwich: 2,
    coffee: 3,
    burger: 4,
    noodles: 5,
    curry: 6,
    soup: 7,
  }
  const id = ids[dish.picture]
  return id ? [{ id }] : []
}
