import type { HttpRequest } from '../../platform/platform'
import type { Services } from '../services'
import type { Reader } from '../values/reader'
import { cacheDecision } from './cacheDecision'
import { cleanAddress, cleanBody } from './clean'
import { ConnectivityProbe } from './ConnectivityProbe'
import { isAnswer, parseReply, refusalIn, succeeded } from './reply'
import { ResponseCache } from './ResponseCache'

/** How the last answer is kept: it serves while the app starts, and whenever nobody answers. */
export interface CacheUse {
  /** The address under which it is kept, where the real one has a changing part. */
  cacheKeyUrl?: string
  /** True: the answer is kept unencrypted and at any length, for large public lists only. */
  plainCache?: boolean
  /** True: only the backend itself may answer. Rejects with false when the phone is offline. */
  fresh?: boolean
  /** Whether an answer only says that the kept one still holds, which then stays. */
  isUnchanged?(reply: unknown): boolean
}

export interface Answer<Reply> {
  reply: Reply
  /** False: the phone has kept the reply, perhaps for days. */
  isNew: boolean
  /** When the backend sent a new reply, by its own clock. Not every backend says so. */
  sentTime?: number
}

/** Takes a reply as it is. */
export const anyReply: Reader<never> = { read: (reply) => reply as never }

/** The one door to the partner's backend. A refusal rejects with what the backend said, parsed. */
export class HttpService {
  private readonly cache: ResponseCache
  private readonly probe: ConnectivityProbe
  private asksPhone = false
  /** How often people have put the phone away or taken it out. */
  private turns = 0

  constructor(private readonly use: Services) {
    this.cache = new ResponseCache(use)
    this.probe = new ConnectivityProbe(use)
    const turn = () => (this.turns += 1)
    use.platform.lifecycle.onPause(turn)
    use.platform.lifecycle.onResume(turn)
  }

  /** Rejects with false when the phone is offline. What `reader` can't read counts as a refusal. */
  async get<Reply>(url: string, reader: Reader<Reply> = anyReply): Promise<Reply> {
    return (await this.ask(url, reader)).reply as Reply
  }

  /** Like `get`, but null when nobody answered and nothing was kept. What `reader` can't read is never kept. */
  async cached<Reply>(url: string, reader: Reader<Reply>, how: CacheUse = {}): Promise<Reply | null> {
    return (await this.ask(url, reader, how)).reply
  }

  /** Like `get`, and with `how` like `cached`. The answer also says whether the reply is new. */
  async ask<Reply>(url: string, reader: Reader<Reply>, how?: CacheUse): Promise<Answer<Reply | null>> {
    const { loading, platform } = this.use
    const sources = cacheDecision({
      storedFirst: !loading.has('open'),
      online: platform.network.isOnline() && !this.asksPhone,
      useCache: !!how && !how.fresh,
    })
    let failure: unknown = false
    for (const source of sources) {
      if (source === 'nothing') return { reply: null, isNew: false }
      if (source === 'entry') {
        const entry = await this.cache.read(keyIn(url, how), how?.plainCache)
        const reply = entry ? this.read(url, entry.reply, reader) : undefined
        if (reply !== undefined) return { reply, isNew: false }
        continue
      }
      try {
        return await this.getFresh(url, reader, how)
      } catch (error) {
        failure = error
      }
    }
    return Promise.reject(failure)
  }

  /** Cleans the texts of `body` in place, so give it a copy of a record that a screen keeps. Secrets stay as typed. */
  async post<Reply>(
    url: string,
    body: object | null | undefined,
    reader: Reader<Reply> = anyReply,
    /** Milliseconds, where people wait for something that takes its time; missing: as the phone has it. */
    timeout?: number,
  ): Promise<Reply> {
    if (!body) return Promise.reject('no data')
    try {
      cleanBody(body)
    } catch {
      // What can't be cleaned goes as it is.
    }
    const request = { method: 'POST', url: cleanAddress(url), body: JSON.stringify(body), timeout } as const
    const { sent } = await this.send(request)
    const reply = this.read(url, sent, reader)
    return reply === undefined ? Promise.reject(sent) : reply
  }

  /** The last answer no longer holds, nor does one that is still on its way: that is asked for again. */
  forget(url: string): void {
    this.cache.forget(keyIn(url))
  }

  /**
   * Whatever `ask` asks for before its first `await` is answered from the phone alone, as without a network. Later
   * questions would go to the backend: a test of `LoadingCtrl` watches over that.
   */
  fromPhone<Asked>(ask: () => Asked): Asked {
    this.asksPhone = true
    try {
      return ask()
    } finally {
      this.asksPhone = false
    }
  }

  /** Sets the offline flags. `forcedServerPing` makes the backend look closer. */
  checkConnectivity(forcedServerPing: boolean): Promise<boolean> {
    return this.probe.check(forcedServerPing)
  }

  private async getFresh<Reply>(url: string, reader: Reader<Reply>, how?: CacheUse): Promise<Answer<Reply>> {
    const { connection, storage } = this.use
    const { clearings } = storage
    const isForgotten = this.cache.watch(keyIn(url, how))
    const { sent, sentTime } = await this.send({ method: 'GET', url: cleanAddress(url) })
    // The answer tells of what has passed meanwhile.
    if (isForgotten()) return this.getFresh(url, reader, how)
    // What is kept was asked for as data: a page is none, though it is a text.
    const reply = how && !isAnswer(sent) ? undefined : this.read(url, sent, reader)
    if (reply === undefined) return Promise.reject(sent)
    connection.setServerOffline(false)
    // Whoever asked may have signed out meanwhile.
    if (how && clearings === storage.clearings && !how.isUnchanged?.(reply))
      this.cache.write(keyIn(url, how), reply, how.plainCache)
    return { reply, isNew: true, sentTime }
  }

  /** What had to be left out of a reply is reported once, by the path that was asked. */
  private read<Reply>(url: string, reply: unknown, reader: Reader<Reply>): Reply | undefined {
    let isWhole = true
    const known = reader.read(reply, () => (isWhole = false))
    if (!isWhole) {
      const [path] = url.split('?')
      this.use.errorReports.report(new Error(`${path} sent something that can't be read`))
    }
    return known
  }

  private async send(request: HttpRequest): Promise<{ sent: unknown; sentTime?: number }> {
    await this.use.loading.reached('gathering')
    const { config, connection, platform } = this.use
    const { headers } = await config.getHttpConfig()
    const { turns } = this
    const asked = Date.now()
    const reply = await connection.notice(platform.http.send({ ...request, headers }))
    // iPhones cut off what is on its way when they are put away. Questions can be asked again.
    if (!reply.status && request.method === 'GET' && turns !== this.turns) return this.send(request)
    // What is sent is never answered by a cache, whose answers are old.
    if (reply.date && request.method === 'POST') connection.compareClocks(asked, reply.date)
    return succeeded(reply)
      ? { sent: parseReply(reply), sentTime: reply.date }
      : Promise.reject(refusalIn(reply))
  }
}

const keyIn = (url: string, how?: CacheUse) => cleanAddress(how?.cacheKeyUrl ?? url)
