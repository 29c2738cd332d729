import type { CloudCondition, CloudRecord } from '../../src/platform/platform'
import { body, refuse, type Family } from '../family'

interface Target {
  watcher: number
  path?: string
  collection?: string
  conditions?: CloudCondition[]
}

const HEARTBEAT = 15_000

/** The cloud documents, for an app whose build names no cloud of its own. */
const cloud: Family = (app, site) => {
  app.get('/cloud/document', async (c) => {
    const path = c.req.query('path') ?? refuse(400, 'A path is needed')
    return c.json({ record: await site.cloud.get(path), revision: site.cloud.revision(path) })
  })

  app.post('/cloud/set', async (c) => {
    const { path, record, merge, revision } = await body<{
      path: string
      record: CloudRecord | null
      merge: boolean
      revision: number
    }>(c)
    if (!path || record === undefined) return refuse(400, 'A path and its record are needed')
    if (revision !== undefined && revision !== site.cloud.revision(path))
      refuse(409, 'Somebody else has changed the document')
    if (record) await site.cloud.set(path, record, { merge: merge ?? false })
    else await site.cloud.remove(path)
    return c.json({ success: true })
  })

  app.post('/cloud/query', async (c) => {
    const { collection = '', conditions = [] } = await body<{
      collection: string
      conditions: CloudCondition[]
    }>(c)
    return c.json(await site.cloud.query(collection, conditions))
  })

  /** Sends one JSON record a line: first the present state, then every change. Empty lines keep the connection open. */
  app.post('/cloud/watch', async (c) => {
    const targets = (await body<Target[]>(c)) as Target[]
    const endings: (() => void)[] = []
    const lines = new ReadableStream<string>({
      start(stream) {
        const tell = (watcher: number) => (id: string, record: CloudRecord | null) =>
          stream.enqueue(`${JSON.stringify({ watcher, id, record })}\n`)
        for (const { watcher, path, collection, conditions = [] } of targets) {
          const say = tell(watcher)
          if (path) endings.push(site.cloud.watch(path, (record) => say(path, record)))
          if (collection)
            endings.push(site.cloud.watchQuery(collection, conditions, ({ id, record }) => say(id, record)))
        }
        const heartbeat = setInterval(() => stream.enqueue('\n'), HEARTBEAT)
        endings.push(() => clearInterval(heartbeat))
      },
      cancel() {
        for (const end of endings) end()
      },
    })
    return c.body(lines.pipeThrough(new TextEncoderStream()), 200, { 'Content-Type': 'application/x-ndjson' })
  })
}

export default cloud
