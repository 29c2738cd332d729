import { aText, each, recordOf, type Reader } from '../../foundation/values/reader'

/** A payment card that a provider keeps for the customer. */
export interface SavedCard {
  id: string | number
  /** Brand such as `visa`; letter case varies. */
  brand: string
  last4: string
  /** Expiry as people read it, such as `12/26`; empty when unknown. */
  expiry: string
  postcode: string
  /** Kind of card, such as `credit`. */
  funding: string
  /** True for a corporate card. */
  work: boolean
  /** The record as the backend lists it. */
  listed?: ReceivedCard
}

/** A card as most providers send it. */
interface FlatCard extends Partial<Omit<SavedCard, 'id' | 'expiry' | 'listed'>> {
  id: string | number
  /** Month and two-digit year, such as `1226`. */
  endDate?: string | number
}

/** A card as Stripe sends it. */
export interface NestedCard {
  id: string
  card: {
    brand?: string
    last4?: string
    exp_month?: number
    exp_year?: number
    address_zip?: string
    /** `work` is JSON inside a text. */
    metadata?: { work?: string }
  }
  billing_details?: { address?: { postal_code?: string | null } | null } | null
}

export type ReceivedCard = FlatCard | NestedCard

/** An id that goes back to the backend as it came. */
const aKey: Reader<string> = {
  read: (value) => (aText.read(value) ? (value as string) : undefined),
}

const flatReader = recordOf<FlatCard>(each(aText, 'brand?', 'last4?', 'postcode?', 'funding?'))

const nestedReader = recordOf<NestedCard>({
  id: aKey,
  card: recordOf<NestedCard['card']>({
    ...each(aText, 'brand?', 'last4?', 'address_zip?'),
    'metadata?': recordOf<{ work?: string }>({ 'work?': aText }),
  }),
})

export const cardReader: Reader<ReceivedCard> = {
  read(value, miss) {
    const card = recordOf<Partial<NestedCard>>({ 'id?': aKey }).read(value, miss)
    return card?.id ? (card.card ? nestedReader : flatReader).read(card, miss) : undefined
  },
}

export function normaliseCard(received: ReceivedCard): SavedCard {
  return { ...('card' in received ? fromNested(received) : fromFlat(received)), listed: received }
}

function fromFlat({ id, brand, last4, endDate, postcode, funding, work }: FlatCard): SavedCard {
  const end = String(endDate ?? '')
  return {
    id,
    brand: brand ?? '',
    last4: last4 ?? '',
    expiry: end.length > 2 ? `${end.slice(0, -2)}/${end.slice(-2)}` : '',
    postcode: postcode ?? '',
    funding: funding ?? '',
    work: Boolean(work),
  }
}

function fromNested({ id, card, billing_details }: NestedCard): SavedCard {
  return {
    id,
    brand: card.brand ?? '',
    last4: card.last4 ?? '',
    expiry: card.exp_month && card.exp_year ? `${card.exp_month}/${card.exp_year}` : '',
    postcode: billing_details?.address?.postal_code || card.address_zip || '',
    funding: '',
    work: isTrue(card.metadata?.work),
  }
}

function isTrue(json = 'false'): boolean {
  try {
    return Boolean(JSON.parse(json))
  } catch {
    return false
  }
}
