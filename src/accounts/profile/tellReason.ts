import { wordsIn } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

/** Says why a change of the profile was refused, also in words without a record around them, as they come there. */
export function tellReason({ notices }: Pick<Services, 'notices'>, error: unknown, title: TextKey): void {
  const message = wordsIn(error)
  notices.tellFailure(title, message ? { message } : error)
}
