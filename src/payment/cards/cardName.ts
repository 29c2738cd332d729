import type { Services } from '../../foundation/services'
import type { SavedCard } from './savedCard'

/** Whose card it is, and how its number ends. */
export const cardName = (
  texts: Pick<Services['texts'], 't'>,
  { last4, work }: Pick<SavedCard, 'last4' | 'work'>,
): string => `${texts.t(work ? 'CORPORATE' : 'PERSONAL')} •••• ${last4}`
