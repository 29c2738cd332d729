/*
 * Turns a pending sign-in answer into a session, a failure notice, or nothing at all once the
 * screen's `life` has ended. `life` is checked after the wait, because the person can leave
 * meanwhile.
 */
import type { WayIn } from '../../customer/waysInAndOut'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { SignInAnswer } from './LoginService'

/** Starts the session from the backend's answer, or says why there is none. */
export async function enterWith(
  { notices, session }: Services,
  life: Lifetime,
  way: WayIn,
  answer: Promise<SignInAnswer | null>,
  failure: TextKey = 'LOGIN_UNSUCCESSFUL',
): Promise<void> {
  let reply: SignInAnswer | null
  try {
    reply = await answer
  } catch (refusal) {
    if (!life.ended) notices.tellFailure(failure, refusal)
    return
  }
  if (life.ended) return
  // Null and a reply without a token both count as refusals.
  if (reply?.access_token) await session.completeSignIn(reply.access_token, way)
  else notices.tellFailure(failure, reply)
}
