import { whenIdle } from '../../foundation/whenIdle'
import { screens } from '../screens'

const RETRY_INTERVAL = 10_000

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/**
 * In a browser, the code of a screen comes when somebody first goes there. Fetched ahead, in quiet moments, it is
 * there without a network, too: whoever signs out in a cellar must not be left on the emptied screen.
 */
export async function fetchScreens(): Promise<void> {
  for (const load of Object.values(screens)) {
    if (typeof load !== 'function') continue
    await new Promise<void>((resolve) => whenIdle(resolve))
    while (!(await arrives(load as () => Promise<unknown>))) await pause(RETRY_INTERVAL)
  }
}

const arrives = (load: () => Promise<unknown>) =>
  load().then(
    () => true,
    () => false,
  )
