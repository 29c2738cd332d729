/*
 * Turns a dish as a kitchen writes it into the record that phones receive, filling in defaults for
 * what the dish leaves out. Nothing is stored and the dish isn't changed. The caller provides the
 * item's id, from which the ids of its sizes follow, and groups of choices are sent only as
 * references by id.
 */
import type { MenuItem, Received } from '../../../src/catalogue/records/menu'
import { picture, type PictureName } from '../pictures'
import { allergens } from './allergens'
import type { Dish, Nutrients } from './dishes'
import { energy } from './energy'

/**
 * In seconds, so 15 * MINUTE is 900.
 */
const MINUTE = 60
/** Id of preservatives among the additives that the site names. */
const PRESERVATIVES = 1

/** Times to change an order: people have a while, and a moment after the kitchen has accepted it. */
const changeable = {
  canEdit: true,
  editTimeInSeconds: 15 * MINUTE,
  canEditAfterAccept: 5 * MINUTE,
  editTimeInSecondsAfterAccept: 5 * MINUTE,
  canCancel: true,
  cancellationTimeInSeconds: 15 * MINUTE,
  canCancelAfterAccept: 5 * MINUTE,
}

/** A dish as phones receive it. */
export function itemOf(dish: Dish, id: number, menuSubcategoryId: number) {
  // The first size is only a name; the others carry their own price and energy. A dish without
  // `sizes` still gets one level, with the figures of the dish.
  const [first = '', ...more] = dish.sizes ?? []
  // In seconds: 24 hours give 86400. Any notice takes the place of `minutes` in the preparation
  // time; with 0 the `||` falls back to them.
  const notice = (dish.hoursOfNotice ?? 0) * 60 * MINUTE
  // Allergens of the modifiers that are chosen at the start, the same ones that `defaultModifier`
  // names. Each `oneOf` group needs at least one modifier, since its first id is read there
  // without a check.
  const preselected = (dish.oneOf ?? []).flatMap(({ modifiers }) => modifiers[0]?.allergens ?? [])
  // Level ids are the item's id times ten plus a position from 1: item 12 has 121, 122 and so on.
  // Ten sizes fit; an eleventh would get 131, the first level of item 13. `anyOf` groups are
  // numbered on from the `oneOf` groups, so two of those make the next one 3. The first level
  // spreads the dish itself and thereby takes its `price`, `kcal` and `offers`.
  return {
    id,
    menuSubcategoryId,
    name: dish.name,
    description: dish.description,
    ...(dish.ingredients && { ingredients: dish.ingredients }),
    photoFilename: picture(dish.picture),
    popular: dish.popular ?? false,
    carbonFootprint: dish.carbon ?? 0,
    alcoholABV: dish.alcohol ?? 0,
    loyalty: dish.loyalty ?? false,
    ageRestriction: dish.fromAge ?? 0,
    // Phones only show the notice. The first time that they offer follows from the preparation.
    preparationTimeInSeconds: notice || (dish.minutes ?? 0) * MINUTE,
    requiredNoticeInSeconds: notice,
    menuItemCustomerGroups: dish.onlyFor ? [{ customerGroupId: dish.onlyFor }] : [],
    multistepModifiers: dish.inSteps ?? false,
    ...(!dish.final && changeable),
    ...(dish.served && { openingPeriods: dish.served }),
    priceByWeight: dish.byWeight ?? false,
    showForWeighAndPay: dish.byWeight ?? false,
    completeForScanAndGo: !!dish.barCode,
    taxRate: 0.2,
    taxRateTA: 0,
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
    menuItemLevels: [{ ...dish, name: first }, ...more].map((size, at) => ({
      id: id * 10 + at + 1,
      name: size.name,
      price: size.price,
      ...(at === 0 && dish.priceGroups && { priceGroups: dish.priceGroups }),
      ...(dish.byWeight && { netWeightUnit: 'kg' }),
      ...(dish.grams && { netWeight: dish.grams, netWeightUnit: 'g' }),
      hidden: dish.soldOut ?? false,
      ...(dish.left !== undefined && { inventoryLevel: dish.left, toggleHideActive: true }),
      recycleDeposit: dish.deposit ?? 0,
      cateringDeposit: 0,
      qrCode: (at === 0 && dish.barCode) || `SITE-${id * 10 + at + 1}`,
      carbonFootprint: dish.carbon ?? 0,
      linkedModifiers: size.offers ?? [],
      energyLevels: energy(size.kcal),
      otherNutrients: nutrientRows(dish.nutrients),
      allergens: [...allergens(dish.contains, 1), ...allergens(dish.mayContain, 2)],
      additives: dish.preserved ? [{ id: PRESERVATIVES, presence: 1 }] : [],
      cuisines: cuisines(dish),
      dietaryLabels: labels(dish),
    })),
    ...(dish.fr && { fr: dish.fr }),
  } satisfies Received<MenuItem>
}

function nutrientRows(nutrients?: Nutrients) {
  if (!nutrients) return []
  const row = (id: number, name: string, amount: number, dailyRecommended: number) => ({
    id,
    name,
    amount,
    unit: 'g',
    ordinality: id,
    dailyRecommended,
  })
  const { protein, fat, carbohydrates, fibre } = nutrients
  // The ids also serve as `ordinality`, so they must rise in the order wanted, though gaps do no
  // harm.
  return [
    row(1, 'Protein', protein, 50),
    row(3, 'Fat', fat, 70),
    row(7, 'Carbohydrate', carbohydrates, 260),
    row(8, 'Fibre', fibre, 30),
  ]
}

/** Labels of a dish. A vegan one is vegetarian too. */
function labels({ diet }: Dish) {
  const ids = diet === 'vegan' ? [1, 2] : diet === 'vegetarian' ? [1] : []
  return ids.map((id) => ({ id, type: 1 }))
}

/** Cuisines of a dish, which follow from its picture. */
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
  // Pictures outside the table give no cuisine: a burger gets id 4, a pizza an empty list. An id
  // of 0 would be dropped as well.
  const id = ids[dish.picture]
  return id ? [{ id }] : []
}
