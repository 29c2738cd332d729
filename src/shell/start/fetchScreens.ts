import { whenIdle } from '../../foundation/whenIdle'
import { dailyScreens, type Load, type Screens } from '../dailyScreens'
import { otherScreens } from '../loadScreen'
import { pause } from '../../platform/pause'

const RETRY_INTERVAL = 10_000

/**
 * In a browser, the module of a screen comes when somebody first goes there. Fetched ahead, in quiet moments, it is
 * there without a network, too: whoever signs out in a cellar must not be left on the emptied screen.
 */
export async function fetchScreens(): Promise<void> {
  let others: Partial<Screens> = {}
  await fetchQuietly(async () => (others = await otherScreens()))
  for (const load of Object.values({ ...dailyScreens, ...others }))
    if (typeof load === 'function') await fetchQuietly(load as Load)
}

async function fetchQuietly(load: () => Promise<unknown>): Promise<void> {
  await new Promise<void>((resolve) => whenIdle(resolve))
  while (!(await arrives(load))) await pause(RETRY_INTERVAL)
}

const arrives = (load: () => Promise<unknown>) =>
  load().then(
    () => true,
    () => false,
  )
