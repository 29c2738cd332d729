/*
 * Offers no way to ask for a review, and rejects if asked anyway.
 */
import type { ReviewAbility } from '../platform'

export const noReview = (): ReviewAbility => ({
  way: async () => 'none',
  ask: () => Promise.reject(new Error('A browser has no app store')),
})
