/** Whether a dish holds an allergen or additive. */
export const CONTAMINATION = { unknown: -1, freeFrom: 0, contains: 1, mayContain: 2 } as const
export type Contamination = (typeof CONTAMINATION)[keyof typeof CONTAMINATION]

/** Stands among the allergens of a dish for those that its record has lost. */
export const LOST_ALLERGEN = -1

/** An allergen as a menu record names it. */
export interface AllergenEntry {
  id: number
  contamination: Contamination
}

/** An entry of a store's list of allergens. */
export interface Allergen {
  id: number
  name: string
  /** Picture below `<imgUrl>/allergens/`. */
  photoFilename?: string | null
  /** Id of the wider allergen of which this is a kind, as almonds are one of nuts. */
  parentAllergenId?: number | null
  /** True: the allergen came with the data of a nutrition service, not from the site. */
  addedByParsley?: boolean | null
  addedByKafoodle?: boolean | null
}

export interface DietaryLabel {
  id: number
  name: string
  imageFilename?: string | null
  /** Picture in the stores that have `brenmoorTag`. */
  brenmoorPhotoFilename?: string | null
}

export interface CuisineLabel {
  id: number
  name: string
  /** Whole address of the picture. */
  imageFilePath: string
}

export interface Additive {
  id: number
  name: string
}

/** An allergen as people see it, with its kinds in brackets: "Nuts (Almonds, Walnuts)". */
export interface MergedAllergen {
  id: number
  name: string
  photoFilename: string
}

/** The allergens of an item, a modifier or an order line. */
export interface AllergenDisplay {
  /** Ids of the allergens that it contains. */
  allergensToShow: number[]
  /** Ids of those that it may contain, and isn't known to contain. */
  allergensToShowMaybe: number[]
  /** Contained allergens, one entry a picture, for the small icons of a menu card. */
  allergenToShowOnStore: MergedAllergen[]
}
