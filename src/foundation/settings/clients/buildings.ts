/** Editions and buildings whose records get a default other than all others. What a record says itself always wins. */

export const CHOOSE_FIRST_SCAN_AND_GO_STORE_EDITIONS: readonly number[] = [8, 16]
export const CHOOSE_FIRST_SCAN_AND_GO_STORE_BUILDINGS: readonly number[] = [4799, 4800]
/** Sites that never have the legacy home page, whatever the build's default. */
export const NEW_HOME_PAGE_BUILDINGS: readonly number[] = [593, 5013]
export const MOBILE_GUEST_ORDER_BUILDINGS: readonly number[] = [593]
export const WAIT_TIME_SECTION_BUILDINGS: readonly number[] = [593, 5330, 5486]
export const APP_FEEDBACK_SECTION_BUILDINGS: readonly number[] = [593, 5330, 5486]
export const FONT_FAMILY_ONE_BUILDINGS: readonly number[] = [5381]
export const SERVICES_SECTION_BUILDINGS: readonly number[] = [5551]
export const CONCIERGE_SECTION_BUILDINGS: readonly number[] = [593, 5484, 5486]
export const FREE_ISSUE_BUILDINGS: readonly number[] = [5110]
/** Buildings where people reserve a table, elsewhere a time to scan. */
export const TABLE_BOOKING_BUILDINGS: readonly number[] = [411]
/** Buildings where past orders can't be ordered again. */
export const REORDER_DISABLED_BUILDINGS: readonly number[] = [390]
/** Roles by building. People who sign in there with a work account get this one without being asked. */
export const AUTO_ASSIGNED_BUILDING_ROLES: Readonly<Record<number, number>> = { 5708: 444 }

/** Buildings whose pictures have words in them. In French, another file stands for both picture and logo. */
export const FRENCH_PICTURE_BUILDINGS: readonly number[] = [764, 765, 766, 787, 788]
export const FRENCH_BUILDING_PICTURE = 'building-fr.png'

/** The perks of this building are shown in all. */
export const PERKS_BUILDING_ID = 1
