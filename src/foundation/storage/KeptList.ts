import { shallowRef } from 'vue'
import type { Services } from '../services'

/**
 * A list that the phone keeps, encrypted. It is read once, when it is first needed and before anything is written: no
 * entry gets lost that nobody has read yet.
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
    // What arrives after everything was forgotten belongs to somebody who has left.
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

  /** Where `next` gives the same list, nothing is written. Resolves once the phone was told. */
  async change(next: (entries: readonly Entry[]) => readonly Entry[]): Promise<void> {
    const reading = this.read()
    if (!(await reading) || reading !== this.reading) return
    const entries = next(this.latest.value)
    if (entries === this.latest.value) return
    this.latest.value = entries
    await this.use.storage.setCustomData(this.key, entries)
  }

  /** Somebody leaves, and their phone is emptied anyway. */
  forget(): void {
    this.latest.value = []
    this.reading = Promise.resolve(true)
  }
}
