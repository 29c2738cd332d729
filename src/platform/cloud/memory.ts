import type { CloudCondition, CloudDocuments, CloudFind, CloudRecord } from '../platform'

type Notice = (path: string, record: CloudRecord | null) => void

/** Cloud documents in memory, for tests and for the demonstration backend. */
export class MemoryCloud implements CloudDocuments {
  private readonly records = new Map<string, CloudRecord>()
  private readonly revisions = new Map<string, number>()
  private readonly watchers = new Set<Notice>()

  async get(path: string): Promise<CloudRecord | null> {
    return this.read(path)
  }

  async set(path: string, record: CloudRecord, how?: { merge: boolean }): Promise<void> {
    this.write(path, how?.merge ? merged(this.read(path) ?? {}, record) : record)
  }

  async remove(path: string): Promise<void> {
    this.write(path, null)
  }

  watch(path: string, tell: (record: CloudRecord | null) => void): () => void {
    return this.follow([path], (changed, record) => {
      if (changed === path) tell(record)
    })
  }

  async query(collection: string, conditions: CloudCondition[]): Promise<CloudFind[]> {
    return [...this.records.keys()].flatMap(
      (path) => find(collection, conditions, path, this.read(path)) ?? [],
    )
  }

  watchQuery(collection: string, conditions: CloudCondition[], tell: (found: CloudFind) => void): () => void {
    return this.follow([...this.records.keys()], (path, record) => {
      const found = find(collection, conditions, path, record)
      if (found) tell(found)
    })
  }

  async transaction(
    path: string,
    change: (present: CloudRecord | null) => CloudRecord | null,
  ): Promise<void> {
    const record = change(this.read(path))
    if (record) this.write(path, record)
  }

  /** Grows with every change of the document; 0 before the first. */
  revision(path: string): number {
    return this.revisions.get(path) ?? 0
  }

  private read(path: string): CloudRecord | null {
    const record = this.records.get(path)
    return record ? copy(record) : null
  }

  /** Writing what stands there already is no change. */
  private write(path: string, record: CloudRecord | null): void {
    if (JSON.stringify(record) === JSON.stringify(this.records.get(path) ?? null)) return
    if (record) this.records.set(path, copy(record))
    else this.records.delete(path)
    this.revisions.set(path, this.revision(path) + 1)
    for (const notice of this.watchers) notice(path, this.read(path))
  }

  /** Tells how things stand at `first`, then every change; never within the caller's own turn. */
  private follow(first: string[], tell: Notice): () => void {
    const notice: Notice = (path, record) =>
      queueMicrotask(() => {
        if (this.watchers.has(notice)) tell(path, record)
      })
    this.watchers.add(notice)
    for (const path of first) notice(path, this.read(path))
    return () => this.watchers.delete(notice)
  }
}

/** A record as the cloud keeps it: no undefined fields, nothing shared with the caller. */
const copy = (record: CloudRecord) => JSON.parse(JSON.stringify(record)) as CloudRecord

const isMap = (value: unknown): value is CloudRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Fields of inner records are merged one by one; lists and empty records replace. */
function merged(present: CloudRecord, change: CloudRecord): CloudRecord {
  const result = { ...present }
  for (const [field, value] of Object.entries(change)) {
    const before = present[field]
    const inner = isMap(value) && Object.keys(value).length > 0
    if (value !== undefined) result[field] = inner ? merged(isMap(before) ? before : {}, value) : value
  }
  return result
}

/** The document of `path` when it is one of the collection and meets the conditions. */
function find(
  collection: string,
  conditions: CloudCondition[],
  path: string,
  record: CloudRecord | null,
): CloudFind | null {
  const id = path.startsWith(`${collection}/`) ? path.slice(collection.length + 1) : ''
  if (!id || id.includes('/') || !record) return null
  return conditions.every((condition) => holds(record[condition.field], condition)) ? { id, record } : null
}

function holds(found: unknown, { is, value }: CloudCondition): boolean {
  if (typeof found !== typeof value) return false
  const present = found as typeof value
  if (is === '==') return present === value
  if (is === '>') return present > value
  if (is === '<') return present < value
  return is === '>=' ? present >= value : present <= value
}
