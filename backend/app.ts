import { Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { Faults } from './Faults'
import type { Env, Family } from './family'
import { LostReply } from './orders/mishap'
import { placeQueuedOrders } from './orders/offline'
import { accountOf } from './site/Sessions'
import { createSite, type Site } from './site/site'

/**
 * The demonstration site's partner backend.
 *
 * How to add a family of paths:
 * 1. Write `routes/<family>.ts` with a default export of type `Family`. It is found by itself. Give every path in
 *    full, so that a search for the address that the app calls finds its answer here.
 * 2. What the site knows and remembers lives in `site/`: one file a topic, named in `createSite()`. Routes read and
 *    change it there, so tests can look at it and prepare it. Rules lie in `pricing/` and `orders/`.
 * 3. `signedIn(c)` gives the customer who asks and refuses everybody else; `body(c)` reads what was sent.
 *
 * Only what is registered answers. An unknown path gives 404 and is recorded, and fails the test that asked for it.
 */
export interface Backend {
  /** Answers like the global `fetch`, for any host. Rejects while the fault `offline` is on. */
  fetch: (input: string | URL | Request, init?: RequestInit) => Promise<Response>
  site: Site
  cloud: Site['cloud']
  faults: Faults
  /** Method and path of every request that nobody answers. */
  unknownRequests: string[]
}

const families = import.meta.glob<Family>('./routes/*.ts', { eager: true, import: 'default' })

/**
 * Keeps requests that are under way in memory. One that was cleared away would never hear that the app has given up.
 */
const underWay = new Set<object>()

export function createBackend(site = createSite()): Backend {
  const faults = new Faults()
  const unknownRequests: string[] = []
  const app = new Hono<Env>()

  app.use(async (c, next) => {
    c.set('account', accountOf(site, c.req.header('X-Auth-Token')))
    await next()
    c.header('Date', new Date().toUTCString())
  })
  for (const register of Object.values(families)) register(app, site)
  refuseDoubles(app)
  placeQueuedOrders(site)
  app.onError((error) => {
    if (error instanceof LostReply) throw error
    if (error instanceof HTTPException) return error.getResponse()
    console.error(error)
    return Response.json({ message: 'The backend has failed' }, { status: 500 })
  })
  app.notFound((c) => {
    unknownRequests.push(`${c.req.method} ${c.req.path}`)
    return c.json({ message: `Nobody answers ${c.req.method} ${c.req.path}` }, 404)
  })

  return {
    async fetch(input, init) {
      const request = new Request(input, init)
      const asking = [input, request]
      underWay.add(asking)
      try {
        return await untilAborted(
          request.signal,
          faults.around(request, async () => app.fetch(request)),
        )
      } finally {
        underWay.delete(asking)
      }
    },
    site,
    cloud: site.cloud,
    faults,
    unknownRequests,
  }
}

/** Refuses two answers to one path: the first would hide the second. */
function refuseDoubles(app: Hono<Env>): void {
  const seen = new Set<string>()
  for (const { method, path } of app.routes) {
    const route = `${method} ${path}`
    if (seen.has(route)) throw new Error(`Two families answer ${route}`)
    seen.add(route)
  }
}

function untilAborted(signal: AbortSignal, answer: Promise<Response>): Promise<Response> {
  return new Promise((resolve, reject) => {
    const stop = () => reject(signal.reason as Error)
    if (signal.aborted) stop()
    else signal.addEventListener('abort', stop, { once: true })
    answer.then(resolve, reject)
  })
}
