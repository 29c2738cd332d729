/** Where the phone keeps values for good. They are texts; menus of several megabytes fit. Rejects when the disk fails. */
export interface Disk {
  get(key: string): Promise<unknown>
  set(key: string, value: unknown): Promise<void>
  remove(key: string): Promise<void>
  /** Removes everything but what lies under the given keys, all at once or not at all. */
  clear(kept?: readonly string[]): Promise<void>
}
