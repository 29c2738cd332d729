/*
 * Keeps cloud documents in a backend reached over HTTP. A read or a query is one request and
 * rejects on any status but 200. `set` and `remove` share one queue that repeats a write while the
 * reply has status 0 or at least 500, so their promises can stay open for long. Transactions pass
 * by that queue and rely on the revision they have read. Watchers share one stream.
 */
import { browserHttp, type Fetch } from '../browser/http'
import type { CloudCondition, CloudDocuments, CloudFind, CloudRecord, HttpAbility } from '../platform'
import { CloudStream } from './stream'
import { pause } from '../pause'

interface Change {
  path: string
  record: CloudRecord | null
  merge?: boolean
  /** The change counts only while the document is at this revision. */
  revision?: number
}

const RETRY_AFTER = 2000
const CONFLICT = 409

/** Cloud documents that the partner backend holds, for builds without a cloud of their own. */
export class BackendCloud implements CloudDocuments {
  private readonly http: HttpAbility
  private readonly stream: CloudStream
  /** Writes arrive in the order in which they were made. */
  private writes = Promise.resolve()

  constructor(
    private readonly address: string,
    send?: Fetch,
  ) {
    this.http = browserHttp(send)
    this.stream = new CloudStream(`${address}/watch`, send)
  }

  async get(path: string): Promise<CloudRecord | null> {
    return (await this.read(path)).record
  }

  set(path: string, record: CloudRecord, how?: { merge: boolean }): Promise<void> {
    return this.write({ path, record, merge: how?.merge ?? false })
  }

  remove(path: string): Promise<void> {
    return this.write({ path, record: null })
  }

  watch(path: string, tell: (record: CloudRecord | null) => void, failed?: (error: unknown) => void) {
    return this.stream.add({ path }, (_, record) => tell(record), failed)
  }

  async query(collection: string, conditions: CloudCondition[]): Promise<CloudFind[]> {
    return accepted<CloudFind[]>(await this.post('query', { collection, conditions }))
  }

  watchQuery(
    collection: string,
    conditions: CloudCondition[],
    tell: (found: CloudFind) => void,
    failed?: (error: unknown) => void,
  ) {
    // A null record is passed over, so this watcher isn't told that a document has gone.
    return this.stream.add({ collection, conditions }, (id, record) => record && tell({ id, record }), failed)
  }

  async transaction(
    path: string,
    change: (present: CloudRecord | null) => CloudRecord | null,
  ): Promise<void> {
    const present = await this.read(path)
    const record = change(present.record)
    if (!record) return
    const reply = await this.post('set', { path, record, revision: present.revision })
    // Somebody else wrote since the read, so it all starts again from the new record. `change` may
    // therefore run several times and should do nothing but compute. Two calls that both read 1
    // and add 1 end at 3: the second is refused, reads 2 and writes 3.
    if (reply.status === CONFLICT) await this.transaction(path, change)
    else accepted(reply)
  }

  private async read(path: string): Promise<{ record: CloudRecord | null; revision: number }> {
    const url = `${this.address}/document?path=${encodeURIComponent(path)}`
    return accepted(await this.http.send({ method: 'GET', url }))
  }

  private write(change: Change): Promise<void> {
    const written = this.writes.then(() => this.deliver(structuredClone(change)))
    // The queue goes on after a refused write, while the caller still gets the rejection through
    // `written`.
    this.writes = written.catch(() => {})
    return written
  }

  private async deliver(change: Change): Promise<void> {
    let reply = await this.post('set', change)
    // A 502 is tried again and holds up the writes behind it; a 403 leaves the loop and rejects.
    while (reply.status === 0 || reply.status >= 500) {
      await pause(RETRY_AFTER)
      reply = await this.post('set', change)
    }
    accepted(reply)
  }

  private post(operation: string, body: object) {
    return this.http.send({
      method: 'POST',
      url: `${this.address}/${operation}`,
      body: JSON.stringify(body),
    })
  }
}

function accepted<Answer>({ status, text }: { status: number; text: string }): Answer {
  // The text must be JSON even after a write, whose answer nobody uses.
  if (status !== 200) throw new Error(`The cloud answered with status ${status}`)
  return JSON.parse(text) as Answer
}
