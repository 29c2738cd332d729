import { onTestFinished, vi } from 'vitest'
import { accountOf } from '../backend/site/Sessions'
import { startBackend } from './backend'
import { startSignedIn } from './phone'

/** Maya's phone at a site whose outlets take campus cards: Mill Lane, unless told otherwise. Timers wait. */
export async function startAtCampus(building = 2) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const backend = startBackend()
  const account = accountOf(backend.site, 'session-of-maya')!
  account.customer.building = building
  const phone = await startSignedIn('session-of-maya', backend)
  const { tesselAccounts, texts } = phone.services
  await texts.start()
  await tesselAccounts.tesselAllAccountDetails()
  return { ...phone, account }
}
