import { onTestFinished, vi } from 'vitest'
import { startBackend } from './backend'
import { startSignedIn } from './phone'
import { personAt } from './people'

/** Maya's phone at a site whose outlets take campus cards: Mill Lane, unless told otherwise. Timers wait. */
export async function startAtCampus(building = 2) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const backend = startBackend()
  const account = personAt(backend.site, 'Maya')
  account.customer.building = building
  const phone = await startSignedIn('session-of-maya', backend)
  const { tesselAccounts, texts } = phone.services
  await texts.start()
  await tesselAccounts.tesselAllAccountDetails()
  return { ...phone, account }
}
