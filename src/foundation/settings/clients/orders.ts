/** Stores where an order waits for the chosen time even when it is ready before. */
export const COLLECTION_AT_SELECTED_TIME_STORES: readonly number[] = []

/** Sites where orders are collected between two times. */
export const COLLECTION_WINDOW_BUILDINGS: readonly number[] = []

/** Stores that take only the codes of one ledger, and those codes. */
export const LEDGER_CODES: { stores: readonly number[]; codes: readonly string[] } = { stores: [], codes: [] }
