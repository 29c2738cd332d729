/** Stores whose records get a default other than all others. What a record says itself always wins. */

/** Buildings whose event form asks only who hosts what. */
export const HOSPITALITY_SHORT_FORM_BUILDINGS: readonly number[] = [5183]
export const HOSPITALITY_FINANCE_FIELDS_STORES: readonly number[] = [20752]
export const COMPOUND_ORDER_TIMES_STORES: readonly number[] = [11688, 21111]
export const WALK_OUT_STORES: readonly number[] = [21023]
export const ORDER_QR_CODE_BUILDINGS: readonly number[] = [593, 4799, 4800]
export const ROUND_UP_DONATION_BUILDINGS: readonly number[] = [593, 4897]

/** Stores whose deals take different dishes only, where people choose them on the menu, whatever the records say. */
export const DISTINCT_DEAL_STORES: readonly number[] = [12893]

export const SPECIAL_REQUESTS_TAGS: readonly number[] = [79]
export const FOURTH_TAGS: readonly number[] = [10, 13]
export const WENDELL_TAGS: readonly number[] = [65]
export const BRENMOOR_TAGS: readonly number[] = [81]

/** Buildings by partner whose stores always count as open. */
export const ALWAYS_OPEN_BUILDINGS: Readonly<Record<number, readonly number[]>> = { 9: [5271] }

/** Stores whose picture has words in it, and the one that all of them show in French. */
export const FRENCH_PICTURE_STORES: readonly number[] = [12416, 12415, 12414, 12313, 12474, 12475]
export const FRENCH_STORE_PICTURE = 'store-fr.png'
