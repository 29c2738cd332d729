import type { AdditiveEntry, DietaryLabelEntry, EnergyLevel, Nutrient } from './menu'
import type { AllergenEntry } from './nutrition'

/** A choice that a store's items offer: sides, sauces, sizes of a component, a scale container. */
export interface ModifierGroup {
  id: number
  name: string
  /** Modifiers in the order of display. */
  modifiers: Modifier[]
  /** Bands that price the units of the whole group, in place of each modifier's own price; empty: none. */
  priceBands: PriceBand[]
  minLimit: number
  /** The most units that can be chosen; 0: no limit. */
  maxLimit: number
  defaultCollapseState: CollapseState
  /** True: the group has modifiers. */
  isActive: boolean
  hideImagery?: boolean
  /** True: the chosen modifier is the container whose weight is taken off a weighed item. */
  isWeightContainer?: boolean
}

/** State in which a group opens. 0 on a link: as its group says. */
export const COLLAPSE_STATE = { asGroup: 0, open: 1, collapsed: 2 } as const
export type CollapseState = (typeof COLLAPSE_STATE)[keyof typeof COLLAPSE_STATE]

export interface Modifier {
  id: number
  name: string
  description?: string
  ingredients?: string
  /** Price of one unit, in the lowest denomination. */
  price: number
  /** Rates as fractions, for what is eaten in and for what is taken away. */
  taxRate?: number
  taxRateTA?: number
  modifierGroupId: number
  minQuantity: number
  maxQuantity: number
  /** Units chosen when the item opens. */
  defaultQuantity?: number
  ordinality?: number
  /** True: it can be ordered now. */
  isActive: boolean
  hidden?: boolean
  /** Groups that are offered once this modifier is chosen. */
  nestedModifierGroups: NestedModifierGroup[]
  priceBands: PriceBand[]
  /** Grams of CO2e for one unit. */
  carbonFootprint: number
  energyLevels: EnergyLevel[]
  otherNutrients: Nutrient[]
  preparationTimeInSeconds: number
  photoFilename?: string
  /** File of the picture, below the address of images. */
  fullPhotoFilename: string
  allergens?: AllergenEntry[]
  dietaryLabels?: DietaryLabelEntry[]
  additives?: AdditiveEntry[]
  netWeight?: number
  netWeightUnit?: string
  /** Weight of a scale container itself. */
  weight?: number
  weightScaleUnit?: string
  alcoholABV?: number
  alcoholUnit?: number
  ecoScore?: string
  nutriScore?: string
  calories?: number
  /** True: nutrients stand for one unit, of which a level may hold several. */
  perUnit?: boolean
}

/** The price of the units up to and with `endQuantity`. Bands are used in the order of their list. */
export interface PriceBand {
  /** First unit of the band, which is only shown. */
  startQuantity?: number
  endQuantity?: number
  price: number
}

/** A link to a group of the same store that is offered once its modifier is chosen. */
export interface NestedModifierGroup {
  modifierGroupId: number
  /** Modifier that is chosen at first; 0: none, so that several can be chosen. */
  defaultModifierId: number
}

/** A chosen modifier as basket lines and orders name it. */
export interface ModifierObject {
  modifierId: number
  quantity: number
}
