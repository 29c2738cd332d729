import { serve } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { createBackend } from './app'
import type { Fault } from './faults'

const backend = createBackend()
const port = Number(process.env.PORT ?? 4100)

/** Walks in a browser switch faults here: a path with its fault, or with none to heal it. */
async function switchFaults(request: Request): Promise<Response> {
  const { path, fault } = (await request.json()) as { path?: string; fault?: Fault }
  if (path && fault) backend.faults.set(path, fault)
  else backend.faults.clear(path)
  return Response.json({ success: true })
}

const server = serve({ port, fetch: answer })

async function answer(request: Request, { outgoing }: { outgoing: { destroy(): void } }): Promise<Response> {
  if (request.method === 'POST' && new URL(request.url).pathname === '/_faults') return switchFaults(request)
  try {
    return await backend.fetch(request)
  } catch {
    outgoing.destroy()
    return RESPONSE_ALREADY_SENT
  }
}

server.on('listening', () => console.log(`The demonstration backend listens on port ${port}`))
