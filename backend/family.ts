import type { Context, Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import type { Account } from './site/accounts'
import type { Site } from './site/site'
import type { StoreRecord } from './site/stores'
import type { TradeRecord } from './site/Trades'

export interface Env {
  /** Account whose session the request carries. */
  Variables: { account: Account | null }
}

/** Registers the answers of one family of paths. */
export type Family = (app: Hono<Env>, site: Site) => void

/** The customer who asks. Without a valid session the request is refused. */
export function signedIn(c: Context<Env>): Account {
  return c.get('account') ?? refuse(401, 'Please sign in again')
}

/** The order with this number, as long as it is one of the customer who asks. */
export const ownOrder = (c: Context<Env>, { trades }: Site, tradeId: unknown): TradeRecord | undefined =>
  trades.find(signedIn(c).customer.id, tradeId)

export const storeOf = ({ stores }: Site, id: unknown): StoreRecord =>
  stores.find((one) => one.id === Number(id)) ?? refuse(404, 'No such outlet')

export function refuse(status: 400 | 401 | 403 | 404 | 409 | 429, message: string): never {
  throw new HTTPException(status, { res: Response.json({ message }, { status }) })
}

/** The request's JSON record. Any field may be missing: it comes from outside. */
export async function body<T extends object>(c: Context): Promise<Partial<T>> {
  const sent: unknown = await c.req.json().catch(() => null)
  return typeof sent === 'object' && sent ? sent : refuse(400, 'A JSON record is needed')
}
