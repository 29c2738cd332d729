import type { KeyValueStore } from '../platform'

export interface ScriptedStore extends KeyValueStore {
  /** What lies on the phone, as it was stored. */
  readonly values: Map<string, unknown>
  /** While true, every operation rejects. */
  failing: boolean
}

export function scriptedStore(values = new Map<string, unknown>()): ScriptedStore {
  const store: ScriptedStore = {
    values,
    failing: false,
    get: (key) => unlessFailing(() => structuredClone(values.get(key))),
    set: (key, value) => unlessFailing(() => void values.set(key, structuredClone(value))),
    remove: (key) => unlessFailing(() => void values.delete(key)),
    clear: (kept = []) =>
      unlessFailing(() => {
        for (const key of values.keys()) if (!kept.includes(key)) values.delete(key)
      }),
  }
  async function unlessFailing<Result>(work: () => Result): Promise<Result> {
    if (store.failing) throw new Error('The store has failed')
    return work()
  }
  return store
}
