/** Meal deals whose items are chosen on the menu instead of in the deal's window. */
export const SUBSUBCATEGORY_MEAL_DEAL_IDS: readonly number[] = [386]
/** Meal deals that no menu lists like a part of it. */
export const UNLISTED_MEAL_DEAL_IDS: readonly number[] = [388]

interface QuantityAlternative {
  primaryGroup: number
  maximum: number
  secondaryGroups: readonly number[]
}

/** Groups by deal: more than one unit of the primary one completes it without the secondary ones. */
export const QUANTITY_ALTERNATIVES: Readonly<Record<number, QuantityAlternative>> = {
  385: { primaryGroup: 895, maximum: 2, secondaryGroups: [896, 897] },
}

/** Groups by deal: it always takes them. Of the others it takes exactly one. */
export const SHARED_GROUPS: Readonly<Record<number, readonly number[]>> = { 339: [952, 953] }
