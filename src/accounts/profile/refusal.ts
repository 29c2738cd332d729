import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { messageOf, tellFailure } from '../failure'

/** The backend's own words. Here they may come without a record around them; a page of a server between has none. */
export function refusalOf(error: unknown): string | null {
  return typeof error === 'string' && !error.includes('<') ? error : messageOf(error)
}

export function tellRefusal(use: Pick<Services, 'notices' | 'texts'>, error: unknown, title: TextKey): void {
  tellFailure(use, { message: refusalOf(error) }, title)
}
