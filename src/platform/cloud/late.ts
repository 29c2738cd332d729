import { onFirstUse } from '../onFirstUse'
import type { CloudDocuments } from '../platform'

/** Cloud documents whose client is fetched on first use, and again when fetching it has failed. */
export function lateCloud(load: () => Promise<CloudDocuments>): CloudDocuments {
  const cloud = onFirstUse(load)

  /** A watcher may stop before the client has come. */
  function late(start: (client: CloudDocuments) => () => void, failed?: (error: unknown) => void) {
    let stop: (() => void) | null = null
    let over = false
    cloud().then(
      (client) => {
        if (!over) stop = start(client)
      },
      failed ?? (() => {}),
    )
    return () => {
      over = true
      stop?.()
    }
  }

  return {
    get: async (path) => (await cloud()).get(path),
    set: async (path, record, how) => (await cloud()).set(path, record, how),
    remove: async (path) => (await cloud()).remove(path),
    watch: (path, tell, failed) => late((client) => client.watch(path, tell, failed), failed),
    query: async (collection, conditions) => (await cloud()).query(collection, conditions),
    watchQuery: (collection, conditions, tell, failed) =>
      late((client) => client.watchQuery(collection, conditions, tell, failed), failed),
    transaction: async (path, change) => (await cloud()).transaction(path, change),
  }
}
