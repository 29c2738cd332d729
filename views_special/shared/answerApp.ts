import { cloudDocuments } from '../../src/platform/cloud'
import type { CloudRecord } from '../../src/platform/platform'
import { settings } from '../settings'
import { answerPath } from './answerPath'

/** Writes the answer for which the app waits. Each one replaces the one before. */
export function answerApp(collection: string): (answer: CloudRecord) => Promise<void> {
  const path = answerPath(location.search, collection)
  const cloud = cloudDocuments(settings.firebaseConfig, settings.backend)
  return (answer) => cloud.set(path, answer)
}
