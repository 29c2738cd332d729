import type { ReceivedCard } from '../../../src/payment/cards/savedCard'

/** A card that Stripe keeps. */
export const savedVisa = (id: string, now: Date): ReceivedCard => ({
  id,
  card: {
    brand: 'visa',
    last4: '4242',
    exp_month: 4,
    exp_year: now.getFullYear() + 2,
    metadata: { work: 'false' },
  },
})
