import type { FirebaseOptions } from '@firebase/app'
import type { CloudDocuments } from '../platform'
import { BackendCloud } from './backend'
import { lateCloud } from './late'

/** The document store of the build's project, or the partner backend's own where the build has none. */
export function cloudDocuments(project: FirebaseOptions | null, backend: string): CloudDocuments {
  if (!project) return new BackendCloud(`${backend}/cloud`)
  return lateCloud(async () => (await import('./firestore')).firestoreCloud(project))
}
