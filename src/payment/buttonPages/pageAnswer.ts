import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { CloudRecord } from '../../platform/platform'

/** Milliseconds to wait for a page. Whoever pays later finds out at the next visit of the wallet. */
const PATIENCE = 900_000

/**
 * The answer that a button page has written into its cloud document. Null: nothing yet, or nothing that can be read.
 */
export function pageAnswerIn(record: CloudRecord | null): CloudRecord | null {
  const written = record?.paymentKeyData
  if (typeof written !== 'string' || !written) return null
  try {
    const answer: unknown = JSON.parse(decodeURIComponent(written))
    return typeof answer === 'object' ? (answer as CloudRecord | null) : null
  } catch {
    return null
  }
}

/**
 * Waits until the document has what `read` looks for, which counts once. Null: nobody counts on it any more. `life`: of
 * the order; without one, the wait outlives its screen.
 */
export function awaitPageAnswer<Answer>(
  { events, platform }: Services,
  path: string,
  read: (record: CloudRecord | null) => Answer | null,
  life?: Lifetime,
): Promise<Answer | null> {
  const wait = new Lifetime()
  return new Promise((resolve) => {
    const end = (answer: Answer | null) => {
      if (wait.ended) return
      wait.end()
      resolve(answer)
    }
    const hear = (record: CloudRecord | null) => {
      const answer = read(record)
      if (answer !== null) end(answer)
    }
    wait.onEnd(platform.cloud.watch(path, hear))
    wait.onEnd(events.on('userLogOut', () => end(null)))
    if (life) wait.onEnd(life.onEnd(() => end(null)))
    else wait.after(PATIENCE, () => end(null))
  })
}
