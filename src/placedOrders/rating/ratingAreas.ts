import type { TextKey } from '../../foundation/texts/keys'

/** What stars can be about. */
export interface RatingArea {
  id: number
  name: TextKey
  emoji: string
  selected: boolean
}

const customerService: RatingArea = { id: 4, name: 'CUSTOMER_SERVICE', emoji: '👩‍🍳', selected: false }
const app: RatingArea = { id: 5, name: 'APP', emoji: '📱', selected: false }

/** What stars for an order can be about. */
export const ratingAreas: readonly RatingArea[] = [
  { id: 1, name: 'WAIT_TIME', emoji: '⏰', selected: false },
  { id: 2, name: 'FOOD', emoji: '🍔', selected: false },
  { id: 3, name: 'PACKAGING', emoji: '🛍️', selected: false },
  customerService,
  app,
]

/** What stars for the app as a whole can be about. */
export const appFeedbackRatingAreas: readonly RatingArea[] = [
  { id: 6, name: 'MENU_ITEM_NOT_AVAILABLE', emoji: '🥪', selected: false },
  { id: 7, name: 'STORE_NOT_AVAILABLE', emoji: '🏪', selected: false },
  { id: 8, name: 'IN_STORE_EXPERIENCE', emoji: '🛒', selected: false },
  app,
  { id: 9, name: 'SELF_SERVICE_OR_ATTENDANT_OPERATED_KIOSK', emoji: '🖥️', selected: false },
  customerService,
  { id: 10, name: 'FACILITIES_ISSUE', emoji: '🛎️', selected: false },
]
