import type { OpeningPeriod } from '../../../src/catalogue/records/store'
import type { PictureName } from '../pictures'
import type { AllergenName } from './allergens'
import type { ModifierGroupRecord } from './choices'

/** One line of an outlet's menu, as its kitchen would write it. */
export interface Dish {
  name: string
  description: string
  /** In the lowest unit of the outlet's currency. */
  price: number
  /** What some pay instead, by their role at the site. */
  priceGroups?: Record<number, number>
  picture: PictureName
  kcal: number
  /** Grams of CO2e. */
  carbon?: number
  /** Without what its choices bring. */
  contains?: AllergenName[]
  mayContain?: AllergenName[]
  diet?: 'vegetarian' | 'vegan'
  /** It has preservatives. */
  preserved?: boolean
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
  /** A heading within its part of the menu. */
  group?: string
  /** Grams. */
  nutrients?: Nutrients
  /** What a portion weighs. */
  grams?: number
  ingredients?: string
  /** When it is served; missing: as long as the outlet is open. */
  served?: OpeningPeriod[]
  /** To prepare it, where it takes longer than most. */
  minutes?: number
  /** How long before it must be ordered. */
  hoursOfNotice?: number
  /** The only customer group that can have it. */
  onlyFor?: number
  fromAge?: number
  /** The kitchen begins with it at once, so that nobody can change their mind. */
  final?: boolean
  /** On its packet. Who scans it needs no words for a kitchen. */
  barCode?: string
  /** Its choices are made one after the other. */
  inSteps?: boolean
  /** The only modifiers that the first size has of their groups. */
  offers?: number[]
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
  offers?: number[]
}

export interface Nutrients {
  protein: number
  fat: number
  carbohydrates: number
  fibre: number
}

/** What a kitchen serves on one day (from 1 for Monday), or in one week of a menu that rotates. */
export interface ServedAtTimes {
  dishes: Dish[]
  dayOfWeek?: number
  week?: number
  /** Its week isn't the present one. */
  hideFromCustomer?: boolean
  /** How many of its dishes one customer may have in a day. */
  maxNumberItemsAllowedPerBasket?: number
}
