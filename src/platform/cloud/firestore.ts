/*
 * Maps the cloud documents onto Firestore's client, with one database for all operations. Single
 * reads and queries ask the server, while watchers go through snapshots. A document that doesn't
 * exist has undefined data, which becomes null throughout.
 */
import { initializeApp, type FirebaseOptions } from '@firebase/app'
import {
  collection,
  deleteDoc,
  doc,
  getDocFromServer,
  getDocsFromServer,
  initializeFirestore,
  onSnapshot,
  query,
  runTransaction,
  setDoc,
  where,
} from '@firebase/firestore'
import type { CloudCondition, CloudDocuments } from '../platform'

/** The real cloud. Import this file only when it is needed: its client is large. */
export function firestoreCloud(project: FirebaseOptions): CloudDocuments {
  // Without `ignoreUndefinedProperties`, Firestore throws at a record that has an undefined field;
  // with it, the field is left out.
  const database = initializeFirestore(initializeApp(project), {
    ignoreUndefinedProperties: true,
    // Networks of companies may hold back an answer that comes bit by bit.
    experimentalForceLongPolling: true,
  })
  const search = (name: string, conditions: CloudCondition[]) =>
    query(collection(database, name), ...conditions.map(({ field, is, value }) => where(field, is, value)))

  return {
    // Rejects without a connection, where a plain read could answer from the cache.
    get: async (path) => (await getDocFromServer(doc(database, path))).data() ?? null,
    set: (path, record, how) => setDoc(doc(database, path), record, { merge: how?.merge ?? false }),
    remove: (path) => deleteDoc(doc(database, path)),
    watch: (path, tell, failed) =>
      onSnapshot(doc(database, path), (document) => tell(document.data() ?? null), failed),
    async query(name, conditions) {
      const { docs } = await getDocsFromServer(search(name, conditions))
      return docs.map((found) => ({ id: found.id, record: found.data() }))
    },
    watchQuery: (name, conditions, tell, failed) =>
      onSnapshot(
        search(name, conditions),
        (found) => {
          // The first snapshot lists all matches as added, so a watcher starts with those already
          // there. A document that no longer matches counts as removed and is passed over.
          for (const { type, doc: one } of found.docChanges())
            if (type !== 'removed') tell({ id: one.id, record: one.data() })
        },
        failed,
      ),
    transaction: (path, change) =>
      runTransaction(database, async (step) => {
        // Firestore runs this step again if the document changes meanwhile, so `change` may be
        // called more than once. When it gives null, nothing is written.
        const place = doc(database, path)
        const record = change((await step.get(place)).data() ?? null)
        if (record) step.set(place, record)
      }),
  }
}
