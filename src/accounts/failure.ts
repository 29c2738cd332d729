import type { Services } from '../foundation/services'
import { capitalizeFirstLetter } from '../foundation/text'
import type { TextKey } from '../foundation/texts/keys'

type Uses = Pick<Services, 'notices' | 'texts'>

/** The backend's own words in a reply or a refusal, if it sent any. */
export function messageOf(reply: unknown): string | null {
  // An error of the app itself has words for developers.
  const isReply = typeof reply === 'object' && reply && !(reply instanceof Error)
  const message = isReply && 'message' in reply ? reply.message : null
  return typeof message === 'string' && message ? message : null
}

/** What a refused or failed request says to the person. */
export function failureText({ texts }: Pick<Uses, 'texts'>, reply?: unknown): string {
  return messageOf(reply) ?? texts.t('PLEASE_TRY_AGAIN') + texts.t('FULL_STOP')
}

/** Says in an alert what the person has to do first. */
export function tellProblem(use: Uses, problem: TextKey, title: TextKey = 'LOGIN_UNSUCCESSFUL'): void {
  const { notices, texts } = use
  void notices.alert(texts.t(problem) + texts.t('FULL_STOP'), capitalizeFirstLetter(texts.t(title)))
}

/**
 * Says in an alert that something didn't work. Without a reply, it asks to try again. `until` takes the alert away
 * when there is no more reason for it.
 */
export function tellFailure(
  use: Uses,
  reply?: unknown,
  title: TextKey = 'LOGIN_UNSUCCESSFUL',
  until?: Promise<unknown>,
): void {
  void use.notices.alert(failureText(use, reply), capitalizeFirstLetter(use.texts.t(title)), until)
}
