import type { Fetch } from '../browser/http'
import type { CloudCondition, CloudRecord } from '../platform'
import { tellAll } from '../tellAll'
import { pause } from '../pause'

type Target = { path: string } | { collection: string; conditions: CloudCondition[] }

interface Watcher {
  target: Target
  tell: (id: string, record: CloudRecord | null) => void
  failed?: (error: unknown) => void
  /** What was told last of each document, as text. */
  told: Map<string, string>
}

/** One line of the stream. `watcher` is the number under which the target was asked for. */
interface News {
  watcher: number
  id: string
  record: CloudRecord | null
}

const RECONNECT_AFTER = 2000
/** The backend sends an empty line at least every 15 seconds. */
const SILENCE = 40_000

/**
 * Hears of changes to any number of documents over one connection, since browsers open only a few to one host.
 * Each new connection brings how things stand, and only what is new to a watcher is told.
 */
export class CloudStream {
  private readonly watchers = new Map<number, Watcher>()
  private connection = new AbortController()
  private lastNumber = 0

  constructor(
    private readonly address: string,
    private readonly send: Fetch = (url, request) => fetch(url, request),
  ) {}

  add(target: Target, tell: Watcher['tell'], failed?: Watcher['failed']): () => void {
    const number = ++this.lastNumber
    this.watchers.set(number, { target, tell, failed, told: new Map() })
    this.connection.abort()
    this.connection = new AbortController()
    void this.listen(this.connection.signal)
    return () => {
      this.watchers.delete(number)
      if (this.watchers.size === 0) this.connection.abort()
    }
  }

  private async listen(signal: AbortSignal): Promise<void> {
    // Several watchers that start in one turn share the connection of the last one.
    await Promise.resolve()
    while (!signal.aborted) {
      await this.connect(signal).catch(() => {})
      if (!signal.aborted) await pause(RECONNECT_AFTER)
    }
  }

  private async connect(signal: AbortSignal): Promise<void> {
    const targets = [...this.watchers].map(([watcher, { target }]) => ({ watcher, ...target }))
    const response = await this.send(this.address, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(targets),
      signal,
    })
    if (response.status >= 400 && response.status < 500) this.refused(response.status)
    if (!response.body) return
    const reader = response.body.pipeThrough(new TextDecoderStream()).getReader()
    const hangUp = () => void reader.cancel().catch(() => {})
    if (signal.aborted || !response.ok) hangUp()
    signal.addEventListener('abort', hangUp, { once: true })
    let rest = ''
    try {
      for (let part = await heard(reader, hangUp); !part.done; part = await heard(reader, hangUp)) {
        const lines = (rest + part.value).split('\n')
        rest = lines.pop()!
        for (const line of lines) if (line) this.hear(JSON.parse(line) as News)
      }
    } finally {
      // Browsers open only a few connections to one host: one that was left open would be missing for orders.
      hangUp()
      signal.removeEventListener('abort', hangUp)
    }
  }

  private hear({ watcher: number, id, record }: News): void {
    const watcher = this.watchers.get(number)
    const text = JSON.stringify(record)
    if (!watcher || watcher.told.get(id) === text) return
    watcher.told.set(id, text)
    tellAll([watcher.tell], id, record)
  }

  /** Asking again would change nothing, unlike after a lost connection or a server that is down. */
  private refused(status: number): void {
    const ended = [...this.watchers.values()]
    this.watchers.clear()
    this.connection.abort()
    const error = new Error(`The cloud answered with status ${status}`)
    tellAll(
      ended.flatMap(({ failed }) => failed ?? []),
      error,
    )
  }
}

/** The next part of the stream. A connection that has gone silent is given up. */
async function heard(reader: ReadableStreamDefaultReader<string>, hangUp: () => void) {
  const timer = setTimeout(hangUp, SILENCE)
  try {
    return await reader.read()
  } finally {
    clearTimeout(timer)
  }
}
