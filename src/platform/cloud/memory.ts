import type { CloudCondition, CloudDocuments, CloudRecord } from '../platform'

interface Watcher {
  path: string
  tell: (record: CloudRecord | null) => void
}

/** Cloud documents in memory, for tests and as the store of the demonstration backend. */
export class MemoryCloud implements CloudDocuments {
  private readonly records = new Map<string, CloudRecord>()
  private readonly revisions = new Map<string, number>()
  private readonly watchers = new Set<Watcher>()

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
    const watcher = { path, tell }
    this.watchers.add(watcher)
    queueMicrotask(() => this.tell(watcher))
    return () => this.watchers.delete(watcher)
  }

  async query(
    collection: string,
    conditions: CloudCondition[],
  ): Promise<{ id: string; record: CloudRecord }[]> {
    return [...this.records.keys()]
      .filter((path) => path.startsWith(`${collection}/`))
      .map((path) => ({ id: path.slice(collection.length + 1), record: this.read(path)! }))
      .filter(({ record }) => conditions.every((condition) => holds(record[condition.field], condition)))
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

  private write(path: string, record: CloudRecord | null): void {
    if (JSON.stringify(record) === JSON.stringify(this.records.get(path) ?? null)) return
    if (record) this.records.set(path, copy(record))
    else this.records.delete(path)
    this.revisions.set(path, this.revision(path) + 1)
    for (const watcher of this.watchers) if (watcher.path === path) queueMicrotask(() => this.tell(watcher))
  }

  private tell(watcher: Watcher): void {
    if (this.watchers.has(watcher)) watcher.tell(this.read(watcher.path))
  }
}

/** What the document store keeps: no undefined fields, nothing shared with the caller. */
const copy = (record: CloudRecord) => JSON.parse(JSON.stringify(record)) as CloudRecord

const isMap = (value: unknown): value is CloudRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && Object.keys(value).length > 0

/** Fields of inner records are merged one by one; lists and empty records replace. */
function merged(present: CloudRecord, change: CloudRecord): CloudRecord {
  const result = { ...present }
  for (const [field, value] of Object.entries(change)) {
    const before = present[field]
    result[field] = isMap(value) ? merged(isMap(before) ? before : {}, value) : value
  }
  return result
}

function holds(found: unknown, { is, value }: CloudCondition): boolean {
  if (typeof found !== typeof value) return false
  const present = found as typeof value
  if (is === '==') return present === value
  if (is === '>') return present > value
  if (is === '<') return present < value
  return is === '>=' ? present >= value : present <= value
}
