import {
  anId,
  aNumber,
  aText,
  each,
  listOf,
  recordOf,
  tableOf,
  unlessLost,
  type Reader,
} from '../../foundation/values/reader'
import type {
  AdditiveEntry,
  DietaryLabelEntry,
  EnergyLevel,
  MenuCategory,
  MenuItem,
  MenuItemLevel,
  MenuItemModifierGroup,
  MenuSubcategory,
  Nutrient,
  Received,
} from '../records/menu'
import type { Modifier, ModifierGroup, NestedModifierGroup, PriceBand } from '../records/modifiers'
import { CONTAMINATION, LOST_ALLERGEN, type AllergenEntry, type Contamination } from '../records/nutrition'
import { mealDealReader } from '../promotions/promotionReader'
import { openingPeriodReader } from '../stores/storeReader'

type Named<Row> = Received<Omit<Row, 'name'>> & { name: string }

/** Fields that the backend sends of a record. The app works out the others. */
type Sent<Kind, Own extends keyof Kind = never> = Received<
  Omit<Kind, 'id' | 'name' | Own | `display${string}`>
> & {
  id: number
  name: string
}

const ids = listOf(aNumber)

/** Reads whether a dish holds something. Without a word on that, nobody must say that it doesn't. */
const presence: Reader<Contamination> = {
  read: (value) => aNumber.read(value) as Contamination | undefined,
  nothing: () => CONTAMINATION.unknown,
}

/** Reads whether a dish holds an allergen that its record names. Without a word on that, people are warned of it. */
const contamination: Reader<Contamination> = { ...presence, nothing: () => CONTAMINATION.mayContain }

const allergenEntries = listOf(recordOf<AllergenEntry>({ id: anId, contamination }))

/** The allergens of a dish. Where some can't be read, one that nobody knows warns whoever has an allergy. */
const allergens: Reader<AllergenEntry[]> = {
  read(value, miss) {
    let isWhole = true
    const known = allergenEntries.read(value, () => {
      isWhole = false
      miss?.()
    })
    if ((isWhole && known) || value === null) return known
    return [...(known ?? []), { id: LOST_ALLERGEN, contamination: CONTAMINATION.mayContain }]
  },
}

const nutrient = {
  name: aText,
  ...each(aText, 'unit?', 'unsafeName?'),
  ...each(aNumber, 'amount?', 'ordinality?', 'dailyRecommended?'),
}

const priceBands = listOf(recordOf<PriceBand>({ price: aNumber, 'endQuantity?': aNumber }))

/** Fields that sizes of dishes and modifiers have in common. */
const composition = {
  id: anId,
  name: aText,
  ...each(aText, 'photoFilename?', 'netWeightUnit?', 'nutriScore?', 'ecoScore?'),
  ...each(aNumber, 'price?', 'carbonFootprint?', 'netWeight?'),
  'allergens?': allergens,
  'additives?': listOf(recordOf<AdditiveEntry>({ id: anId, presence })),
  'dietaryLabels?': listOf(recordOf<DietaryLabelEntry>({ id: anId, type: aNumber })),
  'energyLevels?': listOf(recordOf<Named<EnergyLevel>>({ ...nutrient, 'unitKeyword?': aText })),
  'otherNutrients?': listOf(recordOf<Named<Nutrient>>(nutrient)),
}

const levelReader = recordOf<Sent<MenuItemLevel>>({
  ...composition,
  ...each(aNumber, 'premiumCharge?', 'inventoryLevel?', 'recycleDeposit?', 'cateringDeposit?'),
  'priceGroups?': tableOf(aNumber),
  'qrCode?': aText,
  'qrCodes?': listOf(aText),
  'cuisines?': listOf(recordOf<{ id: number }>({ id: anId })),
  ...each(ids, 'buildingIdList?', 'linkedModifiers?'),
})

const linkReader = recordOf<Received<MenuItemModifierGroup>>({
  'modifierGroup?': recordOf<{ id: number }>({ id: anId }),
})

const itemReader = recordOf<
  Sent<
    MenuItem,
    'voiceOverName' | 'loyaltySchemes' | 'collectionTimeString' | 'iconCarbonFootprintCategoryImage'
  >
>({
  id: anId,
  name: aText,
  ...each(aText, 'alternativeName?', 'description?', 'ingredients?', 'photoFilename?', 'overlayImageName?'),
  'carbonFootprintCategory?': aText,
  ...each(aNumber, 'alcoholABV?', 'ageRestriction?', 'weightRate?', 'carbonFootprint?', 'maxQuantity?'),
  'menuItemOptionalPhotoFileNames?': listOf(aText),
  'menuItemLevels?': listOf(levelReader),
  ...each(listOf(linkReader), 'menuItemModifierGroups?', 'menuItemModifierGroupsMultipleSelect?'),
  'menuItemCustomerGroups?': listOf(
    recordOf<{ customerGroupId?: number | null }>({ 'customerGroupId?': aNumber }),
  ),
  ...each(ids, 'menuItemCustomerGroupIds?', 'activeAllergens?'),
  'openingPeriods?': listOf(openingPeriodReader),
  'typedOpeningPeriods?': tableOf(listOf(openingPeriodReader)),
  'suggestedUpsells?': listOf(recordOf<object>({})),
})

const subcategoryReader = recordOf<
  Sent<MenuSubcategory, 'imageFilePath' | 'buildingIdList' | 'localPhotoFilename'>
>({
  id: anId,
  name: aText,
  'photoFilename?': aText,
  'menuItems?': listOf(itemReader),
  'mealDeals?': listOf(mealDealReader),
})

/** Reads a menu. A kitchen may sell nothing, but must not seem so because its dishes can't be read. */
export const menuReader = unlessLost(
  listOf(
    recordOf<Sent<MenuCategory>>({ id: anId, name: aText, 'menuSubcategories?': listOf(subcategoryReader) }),
  ),
  (menu) => !menu.some((category) => category.menuSubcategories?.some((part) => part.menuItems?.length)),
)

const modifierReader = recordOf<Sent<Modifier, 'fullPhotoFilename'>>({
  ...composition,
  ...each(aText, 'description?', 'ingredients?', 'weightScaleUnit?'),
  ...each(aNumber, 'minQuantity?', 'maxQuantity?', 'defaultQuantity?', 'weight?'),
  'priceBands?': priceBands,
  'nestedModifierGroups?': listOf(
    recordOf<Received<NestedModifierGroup>>({ 'modifierGroupId?': aNumber, 'defaultModifierId?': aNumber }),
  ),
})

/** Reads the groups of modifiers that a store's items offer. */
export const modifierGroupsReader = unlessLost(
  listOf(
    recordOf<Sent<ModifierGroup>>({
      id: anId,
      name: aText,
      ...each(aNumber, 'minLimit?', 'maxLimit?'),
      'modifiers?': listOf(modifierReader),
      'priceBands?': priceBands,
    }),
  ),
  (groups) => !groups.some(({ modifiers }) => modifiers?.length),
)
