import type { TextKey } from '../../foundation/texts/keys'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import { cardNumber } from './cardName'
import type { SavedCard } from './savedCard'

/** Rows on the page of a card. For a card that isn't known, it has those that every card has. */
export function cardFacts(card: SavedCard | undefined): { label: TextKey; value: string }[] {
  const { brand = '', expiry = '', funding = '', last4 = '', postcode = '' } = card ?? {}
  const kind = funding && ` (${capitalizeFirstLetter(funding)})`
  return [
    { label: 'NUMBER' as const, value: cardNumber(last4), shows: true },
    { label: 'EXPIRY' as const, value: expiry, shows: !!expiry },
    { label: 'POSTAL_CODE' as const, value: postcode.toUpperCase(), shows: !!postcode },
    { label: 'MERCHANT' as const, value: brand + kind, shows: !!brand || !card },
  ].filter(({ shows }) => shows)
}
