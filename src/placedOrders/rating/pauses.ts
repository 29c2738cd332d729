import type { TextKey } from '../../foundation/texts/keys'
import { addDays } from '../../foundation/values/days'

export interface Pause {
  /** Calendar days; 0: the next order may be asked about again. */
  days: number
  name: TextKey
  /** The number in the name. */
  num: number
}

/** How long people can be spared the question. The first one counts unless they choose. */
export const pauses: readonly Pause[] = [
  { days: 0, num: 0, name: 'THIS_ORDER_ONLY' },
  { days: 1, num: 1, name: 'ONE_DAY' },
  { days: 3, num: 3, name: '_NUM__DAYS' },
  { days: 7, num: 7, name: 'ONE_WEEK' },
  { days: 14, num: 2, name: '_NUM__WEEKS' },
]

/** Why people want to be spared. The first reason counts unless they choose. */
export const pauseReasons: readonly { id: number; name: TextKey }[] = [
  { id: 1, name: 'LACK_OF_TIME' },
  { id: 2, name: 'MY_FEEDBACK_IS_NOT_ACTIONED' },
  { id: 3, name: 'I_AM_HAPPY_WITH_THE_EXPERIENCE' },
]

/** The end of a pause, at the same time of day. */
export const pauseEnd = (now: number, days: number): number => addDays(new Date(now), days).getTime()
