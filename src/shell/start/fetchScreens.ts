import { whenIdle } from '../../foundation/whenIdle'
import { dailyScreens, type Load, type Screens } from '../dailyScreens'
import { otherScreens } from '../loadScreen'
import { pause } from '../../platform/pause'

const RETRY_INTERVAL = 10_000

/** Whether a module is being fetched that nobody needs yet. */
export const ahead = { isOnItsWay: false }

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

async function arrives(load: () => Promise<unknown>): Promise<boolean> {
  ahead.isOnItsWay = true
  const isThere = await load().then(
    () => true,
    () => false,
  )
  ahead.isOnItsWay = false
  return isThere
}
