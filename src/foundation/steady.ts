import { computed, type ComputedRef } from 'vue'
import { renew } from './values/copy'

/** Changes only with its content, however often the records behind it are loaded. */
export const steady = <Value>(read: () => Value): ComputedRef<Value> =>
  computed<Value>((before) => renew(before, read()))
