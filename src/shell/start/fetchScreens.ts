import { whenIdle } from '../../foundation/whenIdle'
import { dailyScreens, type Load, type Screens } from '../dailyScreens'
import { otherScreens } from '../loadScreen'
import { pause } from '../../platform/pause'

const RETRY_INTERVAL = 10_000

/**
 * Fetches the modules of all screens in quiet moments. A browser would fetch each when it first opens, and without a
 * network people couldn't get there: not even to the sign-in after they have signed out.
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
