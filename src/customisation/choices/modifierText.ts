import { amountInLevel } from '../../catalogue/items/itemNutrition'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { displayPreparationTime } from '../../catalogue/items/preparationTime'
import type { Modifier } from '../../catalogue/records/modifiers'
import type { Services } from '../../foundation/services'
import type { ShownPrice } from '../choosing/prices'

/** The price beside a modifier's name. If people can have only one, it needs no "each". */
export function priceText(
  { currency, texts }: Services,
  { total, each }: ShownPrice,
  code: string,
  isMany: boolean,
): string {
  const price = each && currency.format(each, code)
  const parts = [
    total && currency.format(total, code),
    price && isMany ? texts.t('_PRICE__EACH', { price }) : price,
  ]
  return parts.filter(Boolean).join(', ')
}

/** The calories of a modifier, for those who want to see them. Some depend on the size. */
export function caloriesText(
  { currency, customer, texts }: Services,
  { menuItem, selectedLevelId }: Pick<MenuItemData, 'menuItem' | 'selectedLevelId'>,
  modifier: Modifier,
): string {
  const { calories, perUnit } = modifier
  if (!customer.load()?.showCalories || typeof calories !== 'number') return ''
  const amount = perUnit ? calories * amountInLevel(menuItem, selectedLevelId ?? 0, modifier) : calories
  return `${currency.formatCount(Math.round(amount))} ${texts.t('KCAL')}`
}

/** How long a modifier takes. Empty at sites that don't tell. */
export function preparationText(
  { buildings, texts }: Services,
  { preparationTimeInSeconds }: Modifier,
  isViewOnly: boolean,
): string {
  const isHidden = isViewOnly || buildings.getCurrentBuilding().preparationTimesHidden
  return isHidden ? '' : displayPreparationTime(preparationTimeInSeconds, texts)
}
