/*
 * Holds lists of named backend entries and offers them in the active language, in order or by id.
 * Received entries are stored as they came; completed and translated ones are computed from them.
 * The second class adds the request that fills such a list.
 */
import { computed, shallowRef } from 'vue'
import type { Services } from '../../foundation/services'
import { renew } from '../../foundation/values/copy'
import { listOf, type Reader } from '../../foundation/values/reader'
import { relabelled } from '../../foundation/texts/relabel'

interface NamedEntry {
  id: number
  name: string
}

/** Backend entries with their names in the active language. */
export class NamedList<Entry extends NamedEntry> {
  /**
   * Shallow, so only replacing the whole list updates what is computed from it; changing an entry
   * in place wouldn't.
   */
  private readonly received = shallowRef<readonly Entry[]>([])
  /**
   * Reading the language here makes names follow a change of it without another request.
   */
  private readonly labelled = computed(() =>
    this.received.value.map((entry) =>
      relabelled(this.complete(entry), this.use.texts.state.language, ['name']),
    ),
  )
  /**
   * If two entries share an id, the later one wins.
   */
  private readonly index = computed<ReadonlyMap<number, Entry>>(
    () => new Map(this.entries.map((entry) => [entry.id, entry])),
  )

  constructor(
    protected readonly use: Services,
    private readonly complete: (received: Entry) => Entry = (received) => received,
  ) {}

  get entries(): readonly Entry[] {
    return this.labelled.value
  }

  get byId(): ReadonlyMap<number, Entry> {
    return this.index.value
  }

  keep(received: readonly Entry[]): void {
    this.received.value = renew(this.received.value, received)
  }
}

/** A list that is the same for every store, asked for when somebody needs it. */
export class ReferenceList<Entry extends NamedEntry> extends NamedList<Entry> {
  constructor(
    protected override readonly use: Services,
    private readonly path: string,
    private readonly entry: Reader<Entry>,
    complete?: (received: Entry) => Entry,
  ) {
    super(use, complete)
  }

  /**
   * An empty list counts as not loaded, so each call asks again until entries arrive.
   */
  async load(): Promise<readonly Entry[]> {
    return this.entries.length ? this.entries : this.fetch()
  }

  /** Asks for the list. Without any answer, the known one stays. */
  async fetch(): Promise<readonly Entry[]> {
    const reply = await this.use.accountBackend.cached(this.path, listOf(this.entry))
    if (reply) this.keep(reply)
    return this.entries
  }
}
