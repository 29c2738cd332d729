import { serve } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { AddressInfo } from 'node:net'
import type { Backend } from './app'

interface Listening {
  port: number
  /** Breaks off all requests, as a machine does that loses its power. */
  close(): Promise<void>
}

/**
 * Puts a backend on a port that this machine alone can reach, by default a free one. Its fault `offline` breaks
 * connections.
 */
export function listen(backend: Pick<Backend, 'fetch'>, port = 0): Promise<Listening> {
  return new Promise((resolve, reject) => {
    const server = serve({ port, hostname: 'localhost', fetch: answer }, (address: AddressInfo) =>
      resolve({ port: address.port, close }),
    )
    server.once('error', reject)

    async function answer(request: Request, { outgoing }: { outgoing: { destroy(): void } }) {
      try {
        return await backend.fetch(request)
      } catch {
        outgoing.destroy()
        return RESPONSE_ALREADY_SENT
      }
    }
    const close = () =>
      new Promise<void>((closed) => {
        server.close(() => closed())
        if ('closeAllConnections' in server) server.closeAllConnections()
      })
  })
}
