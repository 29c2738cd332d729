import type { OpeningPeriod } from '../../../src/catalogue/records/store'
import type { PictureName } from '../pictures'
import type { AllergenName } from './allergens'
import type { ModifierGroupRecord } from './choices'

/** One line of an outlet's menu, as its kitchen would write it. */
export interface Dish {
  name: string
  description: string
  /** Price in the lowest unit of the outlet's currency. */
  price: number
  /** Prices that some pay instead, by their role at the site. */
  priceGroups?: Record<number, number>
  picture: PictureName
  kcal: number
  /** Grams of CO2e. */
  carbon?: number
  /** Allergens of the dish, without those of its choices. */
  contains?: AllergenName[]
  mayContain?: AllergenName[]
  diet?: 'vegetarian' | 'vegan'
  /** True: it has preservatives. */
  preserved?: boolean
  popular?: boolean
  soldOut?: boolean
  /** True: `price` is for a kilogram, and people fill their plate themselves. */
  byWeight?: boolean
  alcohol?: number
  /** True: it earns points, and rewards pay for it. */
  loyalty?: boolean
  /** Deposit for the bottle, where the outlet takes any. */
  deposit?: number
  /** Number that the kitchen still has. */
  left?: number
  /** Dishes of the same menu that are suggested with it. */
  goesWith?: string[]
  /** Heading within its part of the menu. */
  group?: string
  /** Nutrients in grams. */
  nutrients?: Nutrients
  /** Weight of a portion. */
  grams?: number
  ingredients?: string
  /** Times at which it is served; missing: as long as the outlet is open. */
  served?: OpeningPeriod[]
  /** Minutes to prepare it, where it takes longer than most. */
  minutes?: number
  hoursOfNotice?: number
  /** Id of the only customer group that can have it. */
  onlyFor?: number
  fromAge?: number
  /** True: the kitchen begins with it at once, so that nobody can change their mind. */
  final?: boolean
  /** Code on its packet. People who scan it needn't say anything to a kitchen. */
  barCode?: string
  /** True: its choices are made one after the other. */
  inSteps?: boolean
  /** Ids of the only modifiers that the first size has of their groups. */
  offers?: number[]
  /** Name of the size that `price` and `kcal` are for, and further sizes. */
  sizes?: [first: string, ...more: Size[]]
  /** Groups of which exactly one modifier must be chosen; the first one stands at the start. */
  oneOf?: ModifierGroupRecord[]
  /** Groups of which any number can be chosen, up to their limits. */
  anyOf?: ModifierGroupRecord[]
  fr?: { name: string; description?: string }
}

export interface Size {
  name: string
  price: number
  kcal: number
  offers?: number[]
}

export interface Nutrients {
  protein: number
  fat: number
  carbohydrates: number
  fibre: number
}

/** Dishes that a kitchen serves on one day (from 1 for Monday), or in one week of a menu that rotates. */
export interface ServedAtTimes {
  dishes: Dish[]
  dayOfWeek?: number
  week?: number
  /** True: its week isn't the present one. */
  hideFromCustomer?: boolean
  /** Number of its dishes that one customer may have in a day. */
  maxNumberItemsAllowedPerBasket?: number
}
