/*
 * Gathers what the details sheet shows, in one shape for sizes and modifiers, so that the sheet
 * needn't know which it has. Both functions take the nutrition, allergens and labels from the
 * catalogue's item service and format prices in the store's currency. Where one kind has no such
 * value, it gets a fixed one, such as null limits for a size or an empty availability text for a
 * modifier.
 */
import type { DietaryLabelLists } from '../../catalogue/items/dietaryLabels'
import type { NutritionRows } from '../../catalogue/items/nutritionRows'
import type { PresenceLists } from '../../catalogue/items/presence'
import type { MenuItemLevel } from '../../catalogue/records/menu'
import type { Modifier } from '../../catalogue/records/modifiers'
import type { MergedAllergen } from '../../catalogue/records/nutrition'
import type { Store } from '../../catalogue/records/store'
import { packaged } from '../../foundation/packaged'
import type { Services } from '../../foundation/services'
import { preparationText } from '../choices/modifierText'
import { sizePrice } from '../choosing/sizePrice'
import type { ItemCtrl } from '../window/ItemCtrl'
import { productFacts } from './productFacts'

/** All there is to read about one size or one modifier. */
export interface ProductDetails {
  name: string
  store: Store
  picture: string
  isSoldOut: boolean
  /** 0: for everybody. */
  fromAge: number
  /** 0: no limit. Null: the product never has limits. */
  limits: { min: number; max: number } | null
  /**
   * Empty if the store hides its prices, or if a modifier has neither price bands nor a price
   * above zero. A modifier with bands has one entry for each.
   */
  prices: readonly string[]
  /**
   * For a modifier, the preparation time comes first if there is one.
   */
  facts: readonly string[]
  /**
   * When the dish can be had, for the day of the order or else for now. Empty for modifiers.
   */
  available: string
  description: string
  /** Ids; null: nothing is known of any. */
  dietaryLabels: readonly number[] | null
  allergens: PresenceLists<MergedAllergen>
  nutrition: NutritionRows
  netWeight: number | null
  netWeightUnit: string | null
  nutriScore: string
  ingredients: string
  additives: readonly number[]
  carbon: number
  carbonPicture: string
  /**
   * False only for a size whose dish has a carbon footprint category.
   */
  tellsTree: boolean
  ecoScore: string
}

/**
 * The part of the window's controller that the details read. Nothing is written to it here.
 */
type ShownItem = Pick<ItemCtrl, 'asked' | 'isViewOnly' | 'state' | 'store'>

/** The details of a size, without what else is chosen. */
export function sizeDetails(
  use: Services,
  { asked, state, store }: ShownItem,
  level: MenuItemLevel,
): ProductDetails {
  const { currency, items, menuDisplay, orderTimes } = use
  const { menuItem } = state.data
  // A copy, so the customer's choice isn't touched. With the modifiers emptied, labels, allergens,
  // additives and nutrition are those of the plain size, even if extras are chosen in the window.
  const data = { ...state.data, selectedLevelId: level.id, selectedModifiers: {} }
  const { additives, dietaryLabels, displayAllergens, nutrition } = items.configuredItem(data, store.id)
  const price = currency.format(sizePrice(menuItem, level).price, store.currency)
  return {
    name: level.name || menuItem.name,
    store,
    picture: menuDisplay.pictureOfSize(level),
    isSoldOut: level.hidden,
    fromAge: menuItem.ageRestriction,
    limits: null,
    prices: store.pricesHidden ? [] : [price],
    facts: productFacts(use, { ...menuItem, ...level }, store.currency),
    available: orderTimes.generateMenuItemTimeString(menuItem, asked.screen.date ?? new Date(), store),
    description: menuItem.description ?? '',
    dietaryLabels: knownLabels(dietaryLabels),
    allergens: displayAllergens,
    nutrition,
    netWeight: level.netWeight ?? null,
    netWeightUnit: level.netWeightUnit ?? null,
    nutriScore: level.nutriScore,
    ingredients: items.processMenuItemIngredients(menuItem, store.id),
    additives: additives.contained,
    carbon: level.carbonFootprint,
    carbonPicture: menuDisplay.displayItem(menuItem, store).displayCarbonFootprintCategoryImage,
    tellsTree: !menuItem.carbonFootprintCategory,
    ecoScore: level.ecoScore,
  }
}

/**
 * The age shown for a modifier with any alcohol in it, since it is derived from the strength here,
 * while a size takes the age restriction of its dish.
 */
const ADULT = 18

/**
 * The details of a modifier by itself, for the store of the window. What is chosen in the window
 * plays no part.
 */
export function modifierDetails(
  use: Services,
  { isViewOnly, store }: ShownItem,
  modifier: Modifier,
): ProductDetails {
  const { currency, items, menuDisplay, texts } = use
  // Supplies the price bands, labels, allergens, nutrition and ingredients, which are read from
  // here and not from the bare modifier.
  const known = items.setupModifierData(modifier, store.id)
  const money = (amount: number) => currency.format(amount, store.currency)
  // A bound that is missing leaves its place blank: a band from 5 with no end has nothing between
  // the word for "to" and the colon.
  const bands = known.priceBands.map(
    ({ startQuantity, endQuantity, price }) =>
      `${startQuantity ?? ''} ${texts.t('TO')} ${endQuantity ?? ''}${texts.t('COLON')}${money(price)}`,
  )
  const time = preparationText(use, modifier, isViewOnly)
  // Bands take precedence over the single price. Without bands, a price of 0 gives no entry, so no
  // zero amount is shown.
  const prices = bands.length ? bands : modifier.price > 0 ? [money(modifier.price)] : []
  return {
    name: modifier.name,
    store,
    picture: menuDisplay.pictureOfModifier(modifier),
    isSoldOut: !!modifier.hidden,
    fromAge: modifier.alcoholABV ? ADULT : 0,
    limits: { min: modifier.minQuantity, max: modifier.maxQuantity },
    prices: store.pricesHidden ? [] : prices,
    facts: [
      ...(time ? [`${texts.t('PREPARATION_TIME')}${texts.t('COLON')}${time}`] : []),
      ...productFacts(use, modifier, store.currency),
    ],
    available: '',
    description: modifier.description ?? '',
    dietaryLabels: knownLabels(known.dietaryLabels),
    allergens: known.displayAllergens,
    nutrition: known.nutrition,
    netWeight: modifier.netWeight ?? null,
    netWeightUnit: modifier.netWeightUnit ?? null,
    nutriScore: modifier.nutriScore ?? '',
    ingredients: known.processedIngredients,
    additives: known.additives.contained,
    carbon: modifier.carbonFootprint,
    carbonPicture: packaged('carbon-footprint-category/forest.svg'),
    tellsTree: true,
    ecoScore: modifier.ecoScore ?? '',
  }
}

/** The dietary labels of a dish. Null: nothing is known. Empty: it is known to have none, which people are told. */
export const knownLabels = ({ contained, none }: DietaryLabelLists): readonly number[] | null =>
  contained.length || none.length ? contained : null
