import { messageOf } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

/** The backend's own words. Here they may come without a record around them; a page of a server between has none. */
export function refusalOf(error: unknown): string | null {
  return typeof error === 'string' && !error.includes('<') ? error : messageOf(error)
}

export function tellRefusal({ notices }: Pick<Services, 'notices'>, error: unknown, title: TextKey): void {
  const message = refusalOf(error)
  notices.tellFailure(title, message ? { message } : error)
}
