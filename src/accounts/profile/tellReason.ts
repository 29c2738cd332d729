import { wordsIn } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

/** Says why a change of the profile was refused. The backend's reason may be a bare text or stand in a record. */
export function tellReason({ notices }: Services, error: unknown, title: TextKey): void {
  const message = wordsIn(error)
  notices.tellFailure(title, message ? { message } : error)
}
