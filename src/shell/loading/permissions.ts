import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'

const HOUR = 3_600_000
/** Milliseconds. People think, and a phone may lose what they have answered: nobody waits for it for ever. */
const LONGEST_ANSWER = 30_000

/**
 * Waits for the place of the phone, but no longer than `patience`: a person who is still asked for permission isn't
 * kept from the first screen. A place that comes later still counts.
 */
export async function findPosition({ geolocation, platform }: Services, patience: number): Promise<void> {
  const position = platform.location.position({ maximumAge: HOUR, timeout: patience }).then((found) => {
    if (typeof found === 'object') geolocation.setCurrentPosition(found.latitude, found.longitude)
  })
  await settledWithin(patience, position)
}

/** Resolves when the person has answered, either way. A phone without push messages has nothing to ask. */
export async function askForPush({ platform }: Services): Promise<void> {
  await settledWithin(LONGEST_ANSWER, platform.push.requestPermission())
}

/** Lets the partner send messages to this phone, by name. */
export async function greetPushService(use: Services): Promise<void> {
  const { firstName = '', lastName = '' } = use.customer.load() ?? {}
  use.platform.push.setTags({ firstName, lastName })
  const userId = await use.platform.push.userId().catch(() => null)
  if (userId) await use.account.setPushToken(userId).catch(() => {})
}
