import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { tellFailure } from '../failure'

/** Here the backend may refuse in plain words without a record around them. A page of a server between is none. */
export function tellRefusal(use: Pick<Services, 'notices' | 'texts'>, error: unknown, title: TextKey): void {
  const isPlain = typeof error === 'string' && !error.includes('<')
  tellFailure(use, isPlain ? { message: error } : error, title)
}
