import type { TextKey } from './keys'

/** Why something can't be sent as it is. */
export interface Refusal {
  title: TextKey
  message: TextKey
}
