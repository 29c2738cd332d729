import type { CurrencyService } from '../../foundation/CurrencyService'
import { sumOf } from '../../foundation/values/lists'
import { weightUnitToGramsRate } from '../../foundation/values/measures'
import type { TextService } from '../../foundation/texts/TextService'
import type { MenuItem } from '../records/menu'
import type { ChosenModifier } from './chosenModifiers'
import { exact } from './exact'
import { amountInLevel } from './itemNutrition'
import { kilocalories } from './kilocalories'
import { isOffered } from './menuItemData'
import { displayPreparationTime } from './preparationTime'

type Priced = Pick<MenuItem, 'menuItemLevels' | 'priceByWeight'>

/**
 * Price on an item's card: that of the cheapest size that is left, or of all once none is; of a weighed item for its
 * unit of weight. Null without sizes.
 */
export function getMinPriceForMenuItem({ menuItemLevels, priceByWeight }: Priced): number | null {
  let grams = weightUnitToGramsRate()
  const left = menuItemLevels.filter(isOffered)
  const prices = (left.length ? left : menuItemLevels).map(({ price, netWeightUnit }) => {
    if (netWeightUnit) grams = weightUnitToGramsRate(netWeightUnit)
    return Math.round(priceByWeight ? (price * grams) / 1000 : price)
  })
  return prices.length ? Math.min(...prices) : null
}

/** Deposit of the first size that has one. */
export function getDefaultDepositForMenuItem({ menuItemLevels }: Pick<MenuItem, 'menuItemLevels'>): number {
  const deposits = menuItemLevels.map((level) => level.recycleDeposit + level.cateringDeposit)
  return deposits.find((deposit) => deposit > 0) ?? 0
}

interface CalorieUses {
  currency: Pick<CurrencyService, 'formatCount'>
  texts: Pick<TextService, 't'>
}

/** The calories on an item's card, for the item with its `defaultModifiers`; empty when nothing is known. */
export function getDefaultCaloriesForMenuItem(
  item: MenuItem,
  defaults: readonly ChosenModifier[],
  { currency, texts }: CalorieUses,
): string {
  const level = item.menuItemLevels.findLast(({ energyLevels }) => kilocalories(energyLevels) !== null)
  const ofModifier = ({ modifier, quantity }: ChosenModifier): number | null => {
    const each = kilocalories(modifier.energyLevels, (amount) => amount > 0)
    const followsLevel = level && modifier.perUnit && typeof modifier.calories === 'number'
    return each && each * quantity * (followsLevel ? amountInLevel(item, level.id, modifier) : 1)
  }
  const known = [level ? kilocalories(level.energyLevels) : null, ...defaults.map(ofModifier)].filter(
    (calories) => calories !== null,
  )
  const total = exact(sumOf(known, (calories) => calories))
  return known.length ? `${currency.formatCount(Math.floor(total))} ${texts.t('KCAL')}` : ''
}

interface DefaultVariables {
  /** Grams of CO2e. */
  carbonFootprint: number
  displayPreparationTime: string
}

/**
 * Carbon footprint and preparation time on an item's card. The item takes as long as itself and its slowest modifier.
 */
export function getDefaultVariablesForMenuItem(
  item: MenuItem,
  defaults: readonly ChosenModifier[],
  texts: Pick<TextService, 'message'>,
): DefaultVariables {
  const carbon =
    (item.menuItemLevels.at(-1)?.carbonFootprint ?? 0) +
    sumOf(defaults, ({ modifier, quantity }) => modifier.carbonFootprint * quantity)
  const slowest = Math.max(0, ...defaults.map(({ modifier }) => modifier.preparationTimeInSeconds))
  const own = item.preparationTimeInSeconds ?? null
  return {
    carbonFootprint: Math.max(Math.floor(exact(carbon)), 0),
    displayPreparationTime:
      own === null ? '' : displayPreparationTime(Math.floor(own) + Math.floor(slowest), texts),
  }
}
