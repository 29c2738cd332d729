import type { Services } from '../../../foundation/services'
import type { OpenWindow } from '../../../platform/platform'
import StoreSearchWindow from './StoreSearchWindow.vue'

export interface StoreSearch {
  text: string
  /** False: taken from a list, as listed. */
  typed: boolean
}

export interface SearchHost {
  /** What the field holds while the window is open. It is the host's own reactive record. */
  searchFilter: { value: string }
  /** The last searches, the newest first. */
  recent?: readonly string[]
  /** The search goes on after the window: an empty text ends it. */
  lasts?: boolean
}

/** Where people say what they would like to eat. */
export function openStoreSearch(
  { platform }: Pick<Services, 'platform'>,
  host: SearchHost,
): OpenWindow<StoreSearch> {
  return platform.windows.open(StoreSearchWindow, { ...host }, { full: true })
}
