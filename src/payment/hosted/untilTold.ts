import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { pause } from '../../platform/pause'

const PAUSE = 5_000

/**
 * Asks until somebody answers: money may have gone, and nobody is told to pay again. Meanwhile, people read `message`.
 * Null: the customer has left.
 */
export async function untilTold<Told>(
  { notices, session, texts }: Pick<Services, 'notices' | 'session' | 'texts'>,
  ask: () => Promise<Told | null>,
  message: TextKey = 'WE_ARE_CHECKING_YOUR_PAYMENT___',
): Promise<Told | null> {
  const isSameCustomer = session.watch()
  let tell = () => {}
  const isKnown = new Promise<void>((resolve) => (tell = resolve))
  try {
    for (let tries = 0; isSameCustomer(); tries += 1) {
      const answer = await ask()
      if (!isSameCustomer()) return null
      if (answer !== null) return answer
      if (!tries) void notices.alert(texts.t(message), texts.t('NO_ANSWER_YET'), isKnown)
      await pause(PAUSE)
    }
    return null
  } finally {
    tell()
  }
}
