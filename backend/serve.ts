import { createBackend } from './app'
import type { Fault } from './Faults'
import { listen } from './listen'

const backend = createBackend()

/** Switches faults of a running backend from outside: a path with its fault, or with none to heal it. */
async function switchFaults(request: Request): Promise<Response> {
  const { path, fault } = (await request.json()) as { path?: string; fault?: Fault }
  if (path && fault) backend.faults.set(path, fault)
  else backend.faults.clear(path)
  return Response.json({ success: true })
}

const { port } = await listen(
  {
    async fetch(input, init) {
      const request = new Request(input, init)
      const asksForFault = request.method === 'POST' && new URL(request.url).pathname === '/_faults'
      return asksForFault ? switchFaults(request) : backend.fetch(request)
    },
  },
  Number(process.env.PORT ?? 4100),
)
console.log(`The demonstration backend listens on port ${port}`)
