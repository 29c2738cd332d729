/*
 * Builds an item in layers: blank defaults, then what was sent, then values worked out from its
 * sizes, the store and the customer. Sizes are completed first, because the weight rate, choices,
 * pictures and hiding are read from them. Words are translated near the end, and the spoken name
 * is made from the result.
 */
import { customerHasMatchingCustomerGroup } from '../../customer/customer'
import { weightUnitToGramsRate } from '../../foundation/values/measures'
import { SINGLE_GRADE_CARBON_TAG_ID } from '../../foundation/settings/clients/menus'
import { relabelled } from '../../foundation/texts/relabel'
import { isOffered } from '../items/menuItemData'
import { hasVelmiraDietaryLabel } from '../nutrition/labels'
import type { MenuItem, MenuItemLevel, MenuItemModifierGroup } from '../records/menu'
import { completeLevel, customisableLabels, type SentItem } from './completeLevel'
import type { MenuContext } from './menuContext'

const ADULT = 18

/** Fields of an item where the backend says nothing. */
const blankItem = (levels: MenuItemLevel[]) => ({
  menuSubcategoryId: 0,
  voiceOverName: '',
  menuItemOptionalPhotoFileNames: [],
  menuItemModifierGroups: [],
  menuItemModifierGroupsMultipleSelect: [],
  bypassTimeResOnKiosk: false,
  bypassTimeResOnEpos: false,
  bypassTimeResOnMobile: false,
  bypassTimeResOnWebapp: false,
  priceByWeight: false,
  showForWeighAndPay: false,
  weightRate: 0,
  menuItemCustomerGroups: [],
  menuItemCustomerGroupIds: [],
  alcoholABV: 0,
  ageRestriction: 0,
  activeAllergens: [],
  carbonFootprint: 0,
  carbonFootprintCategory: '',
  displayCarbonFootprintCategoryImage: '',
  iconCarbonFootprintCategoryImage: '',
  loyaltySchemes: [],
  defaultLoyaltyScheme: null,
  favourite: false,
  isPLV: false,
  taxCategory: 0,
  isVelmiraDietaryLabel: false,
  hasMenuItemLevelImage: false,
  hiddenManually: false,
  hidden: false,
  menuItemLevels: levels,
})

/** An item with all fields that its card, its window and the basket read. */
export function completeItem(sent: SentItem, buildingIdList: number[], context: MenuContext): MenuItem {
  const { store, language } = context
  const levels = (sent.menuItemLevels ?? []).map((level) =>
    completeLevel(level, sent, buildingIdList, context),
  )
  // A null that was sent overwrites its blank default here, which is why lists are filled again
  // below.
  const item: MenuItem = Object.assign(blankItem(levels), sent)
  // The assignment has just put the sent sizes back, so the completed ones must be set again.
  item.menuItemLevels = levels
  item.menuItemOptionalPhotoFileNames ??= []
  // The blank rate is 0, so `||=` fills in both a missing and a null rate. For kg this gives 1000
  // / 1000 = 1.
  item.weightRate ||= weightUnitToGramsRate(levels[0]?.netWeightUnit) / 1000
  item.menuItemModifierGroups = (sent.menuItemModifierGroups ?? []).map(completeLink)
  item.menuItemModifierGroupsMultipleSelect = (sent.menuItemModifierGroupsMultipleSelect ?? []).map(
    completeLink,
  )
  // Must follow the links and sizes above, since it counts both.
  const isCustomisable = hasChoices(item)
  for (const level of levels) level.dietaryLabels = customisableLabels(level.dietaryLabels, isCustomisable)
  item.menuItemCustomerGroupIds = [
    ...new Set((sent.menuItemCustomerGroups ?? []).map(({ customerGroupId }) => customerGroupId ?? 0)),
  ]
  item.activeAllergens ??= []
  if (item.carbonFootprint > 0 && store.tagIds?.includes(SINGLE_GRADE_CARBON_TAG_ID))
    item.carbonFootprintCategory = 'A'
  // An age that was sent stays, so 16 isn't raised to 18.
  if (item.alcoholABV > 0) item.ageRestriction ||= ADULT
  item.favourite = context.favouriteItemIds.has(item.id)
  item.isVelmiraDietaryLabel = store.velmira && hasVelmiraDietaryLabel(item)
  item.hasMenuItemLevelImage = levels.some(hasOwnPicture)
  // `every` is true for an empty list, so an item without sizes is hidden. A `hidden` that was
  // sent as true is never undone.
  item.hidden ||=
    levels.every((level) => level.hidden) ||
    !customerHasMatchingCustomerGroup(context, item.menuItemCustomerGroupIds)
  const translated = relabelled(item, language, ['name', 'alternativeName', 'description', 'ingredients'])
  // Needs the translated names and the final `hidden`, so it can't move up.
  translated.voiceOverName = spokenName(translated, context.outOfStock)
  return translated
}

function spokenName({ alternativeName, name, hidden }: MenuItem, outOfStock: string): string {
  const spoken = alternativeName || name
  return hidden ? `${spoken} ${outOfStock}` : spoken
}

function completeLink(link: MenuItemModifierGroup): MenuItemModifierGroup {
  return { ...link, defaultCollapseState: link.defaultCollapseState ?? 0 }
}

/**
 * One link to modifiers is enough; without links, at least two sizes must be on offer.
 */
function hasChoices(item: MenuItem): boolean {
  const links = item.menuItemModifierGroups.length + item.menuItemModifierGroupsMultipleSelect.length
  return links > 0 || item.menuItemLevels.filter(isOffered).length > 1
}

/**
 * A name with "default" anywhere in it counts as no picture.
 */
const hasOwnPicture = ({ photoFilename }: MenuItemLevel): boolean =>
  !!photoFilename && !photoFilename.includes('default')
