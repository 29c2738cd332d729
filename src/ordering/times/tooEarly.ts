import type { Refusal } from '../../foundation/texts/refusal'

/** What people read whose time can't be had any more, and who get the next one. */
export const TOO_EARLY: Refusal = {
  title: 'SELECTED_TIME',
  message: 'YOUR_SELECTED_TIME_IS_TOO_EARLY_THE_TIME_HAS_BEEN_ADJUSTED_TO_THE_NEXT_AVAILABLE_TIME_SLOT',
}
