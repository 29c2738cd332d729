import type { Services } from '../services'
import type { Lifetime } from './Lifetime'

/** Milliseconds until the first question, and the most that lie between two. */
const FIRST = 5_000
const MOST = 60_000

/**
 * Asks somebody who hasn't answered, until they do: less and less often, but at once when the network is back. Never
 * resolves when the screen goes before.
 */
export async function askAgain<Answer>(
  { platform }: Pick<Services, 'platform'>,
  life: Lifetime,
  ask: () => Promise<Answer>,
): Promise<Answer> {
  for (let wait = FIRST; ; wait = Math.min(2 * wait, MOST)) {
    await new Promise<void>((resolve) => {
      const stop = platform.network.onChange((online) => online && goOn())
      const forget = life.onEnd(stop)
      const goOn = () => {
        stop()
        forget()
        resolve()
      }
      life.after(wait, goOn)
    })
    try {
      return await ask()
    } catch {
      // The next question comes later still.
    }
  }
}
