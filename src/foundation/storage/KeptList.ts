import { shallowRef } from 'vue'
import type { Services } from '../services'

/**
 * A list that the phone keeps, encrypted. It is read once, before it is changed, and written whole: of two tabs that
 * change it, the last one wins. Read again, it would lose what a full disk hasn't taken.
 */
export class KeptList<Entry> {
  private readonly latest = shallowRef<readonly Entry[]>([])
  private reading: Promise<boolean> | null = null

  constructor(
    private readonly use: Pick<Services, 'storage'>,
    private readonly key: string,
    /** Leaves out what can't be read. */
    private readonly entriesIn: (stored: unknown) => readonly Entry[],
  ) {}

  /** The entries; empty until they were read. */
  get entries(): readonly Entry[] {
    return this.latest.value
  }

  /** False when the phone's disk fails: the next call tries again. */
  read(): Promise<boolean> {
    if (this.reading) return this.reading
    // After `forget`, an answer that was still awaited belongs to the customer before.
    const isAwaited = () => this.reading === reading
    const reading = this.use.storage.getCustomData(this.key).then(
      (stored) => {
        if (isAwaited()) this.latest.value = this.entriesIn(stored)
        return true
      },
      () => {
        if (isAwaited()) this.reading = null
        return false
      },
    )
    this.reading = reading
    return reading
  }

  /** Writes nothing where `next` gives the same list. Resolves once the phone has written the new one. */
  async change(next: (entries: readonly Entry[]) => readonly Entry[]): Promise<void> {
    const reading = this.read()
    if (!(await reading) || reading !== this.reading) return
    const entries = next(this.latest.value)
    if (entries === this.latest.value) return
    this.latest.value = entries
    await this.use.storage.setCustomData(this.key, entries)
  }

  /** Empties the list for the next customer. What the phone keeps of it is removed with all else. */
  forget(): void {
    this.latest.value = []
    this.reading = Promise.resolve(true)
  }
}
