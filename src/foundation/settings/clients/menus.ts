/** The dietary label that marks an item with something to choose. */
export const CUSTOMISABLE_DIETARY_LABEL_ID = 42

/** The partner that doesn't declare sesame, and where it needn't. */
export const HIDDEN_SESAME_PARTNER_ID = 16
export const HIDDEN_SESAME_COUNTRIES: readonly string[] = ['US', 'CA']
/** Partners whose customers aren't warned of allergies when they order. */
export const PARTNERS_WITHOUT_ALLERGY_WARNINGS: readonly number[] = [16]

/** Subcategories that always show as a list. */
export const LIST_STYLE_SUBCATEGORY_IDS: readonly number[] = [1038008]

/** Tags of stores, each with its own set of carbon pictures. */
export const CLOUD_CARBON_TAG_ID = 62
export const SINGLE_GRADE_CARBON_TAG_ID = 30
export const LETTER_CARBON_TAG_ID = 29
export const BRENMOOR_CARBON_TAG_ID = 81

/** Countries by partner in whose stores the cards of dishes tell how long they take. */
export const PREPARATION_TIME_COUNTRIES: Readonly<Record<number, readonly string[]>> = {
  9: ['GB', 'IE', 'US', 'CA'],
}
/** Partners whose cards don't tell what an allowance pays. */
export const PARTNERS_WITHOUT_ALLOWANCE_BADGES: readonly number[] = [16]
