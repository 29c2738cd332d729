export type CloudRecord = Record<string, unknown>

export interface CloudCondition {
  field: string
  is: '==' | '>' | '<' | '>=' | '<='
  value: string | number | boolean
}

export interface CloudFind {
  id: string
  record: CloudRecord
}

/**
 * Documents in the cloud. A path names collections and ids in turn, such as `trades/12`.
 * Reading rejects when the cloud can't be reached. A write waits for the connection, and resolves when it has arrived.
 */
export interface CloudDocuments {
  get(path: string): Promise<CloudRecord | null>
  set(path: string, record: CloudRecord, how?: { merge: boolean }): Promise<void>
  remove(path: string): Promise<void>
  /** Tells the present record at once and each change after it. */
  watch(
    path: string,
    tell: (record: CloudRecord | null) => void,
    failed?: (error: unknown) => void,
  ): () => void
  query(collection: string, conditions: CloudCondition[]): Promise<CloudFind[]>
  /** Tells each document that meets the conditions at once, and again whenever one is added or changed. */
  watchQuery(
    collection: string,
    conditions: CloudCondition[],
    tell: (found: CloudFind) => void,
    failed?: (error: unknown) => void,
  ): () => void
  /** Reads and writes in one step; asks again when somebody else wrote meanwhile. Null from `change` writes nothing. */
  transaction(path: string, change: (present: CloudRecord | null) => CloudRecord | null): Promise<void>
}
