import type { FirebaseOptions } from '@firebase/app'
import type { CloudDocuments } from '../platform'
import { lateCloud } from './late'

/** The cloud documents of the build's project, or those of the partner's backend where the build has none. */
export function cloudDocuments(project: FirebaseOptions | null, backend: string): CloudDocuments {
  return lateCloud(async () =>
    project
      ? (await import('./firestore')).firestoreCloud(project)
      : new (await import('./backend')).BackendCloud(`${backend}/cloud`),
  )
}
