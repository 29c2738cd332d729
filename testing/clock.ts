import { vi } from 'vitest'

/**
 * Work of the cipher that isn't done yet. It runs beside the program, so no clock, fake or real, tells when it ends.
 */
const underWay = new Set<Promise<unknown>>()

for (const operation of ['encrypt', 'decrypt', 'digest', 'importKey'] as const) {
  const run = crypto.subtle[operation].bind(crypto.subtle) as (...given: unknown[]) => Promise<unknown>
  const value = (...given: unknown[]) => {
    const work = run(...given)
    const done = () => underWay.delete(work)
    underWay.add(work)
    work.then(done, done)
    return work
  }
  Object.defineProperty(crypto.subtle, operation, { value })
}

const realTurn = setImmediate

/** Resolves when everything that was started is finished, except what waits for the clock. */
export async function settled(): Promise<void> {
  await vi.dynamicImportSettled()
  // The body of a reply takes a few turns without anything under way.
  for (let quiet = 0; quiet < 10; quiet += 1) {
    if (underWay.size) quiet = 0
    await Promise.allSettled(underWay)
    await new Promise<void>((resolve) => void realTurn(resolve))
  }
}

/**
 * Moves the fake clock on, at most until `until` holds. It does so in steps, and lets everything settle after each:
 * a request reads the encrypted session first, and would be outrun by a clock that jumps.
 */
export async function passTime(milliseconds: number, until = () => false): Promise<void> {
  const step = 100
  await settled()
  for (let left = milliseconds; left > 0 && !until(); left -= step) {
    vi.advanceTimersByTime(Math.min(left, step))
    await settled()
  }
}

/** Lets the fake clock run until `work` is done. */
export async function inTime(work: Promise<unknown>, milliseconds = 5_000): Promise<void> {
  let isDone = false
  void work.finally(() => (isDone = true))
  await passTime(milliseconds, () => isDone)
}

/** Lets minutes pass at once, in which nothing happens: `passTime` would take long for them. */
export async function wait(milliseconds: number): Promise<void> {
  // Work that is under way comes first: the clock would outrun it.
  await settled()
  await vi.advanceTimersByTimeAsync(milliseconds)
  await settled()
}
