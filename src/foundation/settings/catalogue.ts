export const FUZZY_MODE = 'fuzzyMode'
/** Ignores capitals. */
export const SUB_STRING_MODE = 'subStringMode'
/** How stores, menus and favourites are searched. */
export const STRING_SEARCH_MODE = FUZZY_MODE

export type SearchMode = typeof FUZZY_MODE | typeof SUB_STRING_MODE

/** How far the menu of a store has come. */
export const DOWNLOAD_STATE = {
  IN_PROGRESS: 'IN_PROGRESS',
  DOWNLOADED: 'DOWNLOADED',
  FAILED: 'FAILED',
} as const

export type DownloadState = keyof typeof DOWNLOAD_STATE

/** The cloud collection of visits to stores without tills. */
export const AIFI_FIRESTORE_COLLECTION = 'aifi'
