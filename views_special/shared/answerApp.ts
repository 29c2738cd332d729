import { cloudDocuments } from '../../src/platform/cloud'
import type { CloudRecord } from '../../src/platform/platform'
import { settings } from '../settings'
import { answerPath } from './answerPath'

type Answer = (answer: CloudRecord) => Promise<void>

/** Writes the answer for which the app waits. Each one replaces the one before. */
export const answerApp = (collection: string): Answer => answerAt(answerPath(location.search, collection))

/** Fields that an answer doesn't name stay as they are. */
export function answerAt(path: string): Answer {
  const cloud = cloudDocuments(settings.firebaseConfig, settings.backend)
  // The cloud's client is fetched now. Somebody who has paid may have no network any more, and the answer waits
  // for it.
  cloud.get(path).catch(() => {})
  return (answer) => cloud.set(path, answer, { merge: true })
}
