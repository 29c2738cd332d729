import type { Services } from '../../foundation/services'
import type { SavedCard } from './savedCard'

/** The end of a card's number, in one line. The mark before it keeps it in order among words that are read from the right. */
export const cardNumber = (last4: string | null | undefined): string => `\u200e••••\u00a0${last4 ?? ''}`

/** Name of a card: corporate or personal, and the end of its number. */
export const cardName = (
  texts: Pick<Services['texts'], 't'>,
  { last4, work }: Pick<SavedCard, 'last4' | 'work'>,
): string => `${texts.t(work ? 'CORPORATE' : 'PERSONAL')} ${cardNumber(last4)}`
