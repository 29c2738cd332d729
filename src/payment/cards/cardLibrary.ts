import type { Partner } from '../../customer/partner'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'
import type { CardLibrary } from '../../platform/platform'
import type { Charged } from '../orderPayer'

/** The outlet where somebody pays; null: a site without outlets. */
export type PaidAt = { country: string; stripeAccountId?: string | null } | null | undefined

type Keys = Pick<Partner, 'stripePublishableKey' | 'stripePublishableKeys'>

/** Key under which the card provider knows the partner in the outlet's country. */
export function publishableKeyOf(partner: Keys, at: PaidAt): string {
  const country = at?.country || 'GB'
  return partner.stripePublishableKeys?.[country] || partner.stripePublishableKey || ''
}

/**
 * Opens the card provider's library. `forOrder`: some outlets take the money of their orders themselves. Rejects when
 * the library can't be had.
 */
export async function openCardLibrary(
  { partner, platform }: Services,
  at: PaidAt,
  forOrder = false,
): Promise<CardLibrary> {
  const key = publishableKeyOf(await partner.whenLoaded(), at)
  return platform.cards.open(key, (forOrder && at?.stripeAccountId) || undefined)
}

/** Lets customers answer their bank's questions about a payment. Whoever uses the phone by then hears of no other's. */
export const askBank =
  (use: Services, at: PaidAt, forOrder = false): NonNullable<Charged['authenticate']> =>
  async (secret) => {
    const isSameCustomer = use.session.watch()
    const answer = await openCardLibrary(use, at, forOrder)
      .then((library) => library.handleCardPayment(secret))
      .catch(() => null)
    if (!isSameCustomer()) throw new AccountChanged()
    if (answer?.error) return Promise.reject(answer.error.message ?? '')
    return answer?.paymentIntent.id ?? null
  }
