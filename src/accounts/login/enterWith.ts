import { AccountChanged } from '../../customer/accountBackend'
import type { Road } from '../../customer/roads'
import type { Lifetime } from '../../foundation/lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { tellFailure } from '../failure'
import type { SignInAnswer } from './loginService'

type Uses = Pick<Services, 'notices' | 'session' | 'texts'>

/** Starts the session that the backend answers with, or says why there is none. */
export async function enterWith(
  use: Uses,
  life: Lifetime,
  road: Road,
  answer: Promise<SignInAnswer | null>,
  failure?: TextKey,
): Promise<void> {
  let reply: SignInAnswer | null
  try {
    reply = await answer
  } catch (refusal) {
    if (!life.ended && !(refusal instanceof AccountChanged)) tellFailure(use, refusal, failure)
    return
  }
  if (life.ended) return
  if (reply?.access_token) await use.session.completeSignIn(reply.access_token, road)
  else tellFailure(use, reply, failure)
}
