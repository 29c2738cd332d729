import { CUSTOMISABLE_DIETARY_LABEL_ID } from '../../foundation/settings/clients/menus'
import { relabelled } from '../../foundation/texts/relabel'
import type { DietaryLabelEntry, MenuItem, MenuItemLevel } from '../records/menu'
import type { MenuContext } from './menuContext'

type Sent<Kind extends { id: number; name: string }> = Partial<Kind> & Pick<Kind, 'id' | 'name'>
export type SentItem = Sent<MenuItem>

/**
 * A level with all fields that screens read. The defaults come first and the record over them: adding fields to a copy
 * takes ten times as long, so below the literal only fields change that are there.
 */
export function completeLevel(
  sent: Sent<MenuItemLevel>,
  item: SentItem,
  buildingIdList: number[],
  context: MenuContext,
): MenuItemLevel {
  const { store, buildingRoleId, language } = context
  const basePrice = sent.price ?? 0
  const level: MenuItemLevel = {
    menuItemId: 0,
    buildingIdList,
    basePrice,
    hidden: false,
    linkedModifiers: [],
    recycleDeposit: item.recycleDeposit ?? 0,
    cateringDeposit: item.cateringDeposit ?? 0,
    carbonFootprint: item.carbonFootprint ?? 0,
    allergens: [],
    additives: [],
    cuisines: [],
    dietaryLabels: [],
    energyLevels: [],
    otherNutrients: [],
    nutriScore: '',
    ecoScore: '',
    price: basePrice,
    ...sent,
  }
  level.menuItemId = item.id
  if (buildingIdList.length) {
    level.buildingIdList = buildingIdList
    level.price = level.priceGroups?.[buildingRoleId ?? -1] ?? basePrice
  }
  if (!store.bottleDeposits) level.recycleDeposit = level.cateringDeposit = 0
  if (level.toggleHideActive && typeof level.inventoryLevel === 'number' && level.inventoryLevel <= 0)
    level.hidden = true
  // All allergens stay for the allergy check. Screens leave out those that the store doesn't declare.
  level.allergens ??= []
  level.linkedModifiers ??= []
  level.additives ??= []
  level.cuisines ??= []
  level.dietaryLabels ??= []
  level.energyLevels ??= []
  level.otherNutrients ??= []
  level.nutriScore ??= ''
  level.ecoScore = (sent.ecoScore ?? '').replace('_MIN', '').replace('_MID', '').replace('_MAX', '')
  return relabelled(level, language, ['name'])
}

/**
 * Labels of a level. Every level of an item with something to choose carries the label "customisable" once, and no
 * other level does.
 */
export function customisableLabels(
  labels: readonly DietaryLabelEntry[],
  isCustomisable: boolean,
): DietaryLabelEntry[] {
  const others = labels.filter(({ id }) => id !== CUSTOMISABLE_DIETARY_LABEL_ID)
  return isCustomisable ? [...others, { id: CUSTOMISABLE_DIETARY_LABEL_ID, type: 1 }] : others
}
