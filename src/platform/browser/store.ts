import { clear, del, get, set } from 'idb-keyval'
import type { KeyValueStore } from '../platform'

/** The browser's database: local storage would refuse a menu of several megabytes. */
export const browserStore = (): KeyValueStore => ({
  get: (key) => get(key),
  set: (key, value) => set(key, value),
  remove: (key) => del(key),
  clear: () => clear(),
})
