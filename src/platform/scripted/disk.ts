import type { Disk } from '../platform'

export interface ScriptedDisk extends Disk {
  /** What lies on the phone, as it was stored. */
  readonly values: Map<string, unknown>
  /** True: every operation rejects. */
  failing: boolean
}

export function scriptedDisk(values = new Map<string, unknown>()): ScriptedDisk {
  const disk: ScriptedDisk = {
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
    if (disk.failing) throw new Error('The disk has failed')
    return work()
  }
  return disk
}
