import type { MemoryCloud } from '../../src/platform/cloud/memory'
import type { Account } from './accounts'
import { openSessions } from './people'
import type { Site } from './site'

export interface Session {
  id: number
  token: string
  customerId: number
  /** Kind of device; 4: a phone. */
  type: number
  /** Time of the last request, in milliseconds since the epoch. */
  updated: number
}

export class Sessions {
  private readonly open = new Map<string, Session>()
  private lastId = 0

  constructor(private readonly cloud: MemoryCloud) {
    for (const [token, customerId] of Object.entries(openSessions)) this.start(customerId, token)
  }

  /** Signs the customer in on one more phone. */
  start(customerId: number, token: string = crypto.randomUUID()): string {
    this.open.set(token, { id: ++this.lastId, token, customerId, type: 4, updated: Date.now() })
    this.publish(customerId)
    return token
  }

  /** Signs out every session of the customer that `which` names. */
  end(customerId: number, which: (session: Session) => boolean): void {
    for (const session of this.of(customerId)) if (which(session)) this.open.delete(session.token)
    this.publish(customerId)
  }

  of(customerId: number): Session[] {
    return [...this.open.values()].filter((session) => session.customerId === customerId)
  }

  /** The valid session of a token, which has just been seen. */
  seen(token: string): Session | null {
    const session = this.open.get(token)
    if (session) session.updated = Date.now()
    return session ?? null
  }

  /** Sessions of a customer as phones may know them: never with their tokens. */
  list(customerId: number) {
    return { tokens: this.of(customerId).map(({ id, type, updated }) => ({ id, type, updated })) }
  }

  private publish(customerId: number): void {
    void this.cloud.set(`userConcurrentSessions/${customerId}`, this.list(customerId))
  }
}

export function accountOf(site: Site, token = ''): Account | null {
  const session = site.sessions.seen(token)
  return site.accounts.find(({ customer }) => customer.id === session?.customerId) ?? null
}
