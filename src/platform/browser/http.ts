import type { HttpAbility, HttpReply, HttpRequest } from '../platform'

export type Fetch = (address: string, request: RequestInit) => Promise<Response>

/**
 * How long a server may stay silent, in milliseconds. A large reply over a weak signal may take longer as a whole.
 * What is sent gets more patience, since giving up on an order leaves its outcome unknown.
 */
export const patience = { GET: 20_000, POST: 60_000 }

/** Requests through `fetch`, which has no time limit of its own. */
export function browserHttp(send: Fetch = (address, request) => fetch(address, request)): HttpAbility {
  const questions = new Set<AbortController>()
  return {
    async send(request) {
      const giveUp = new AbortController()
      if (request.method === 'GET') questions.add(giveUp)
      let timer: ReturnType<typeof setTimeout> | undefined
      const heard = () => {
        clearTimeout(timer)
        timer = setTimeout(() => giveUp.abort(), request.timeout ?? patience[request.method])
      }
      heard()
      try {
        const response = await send(request.url, { ...fetchOptions(request), signal: giveUp.signal })
        const text = await textOf(response, heard)
        return { status: response.status, text, ...dateOf(response) }
      } catch {
        return { status: 0, text: '' }
      } finally {
        clearTimeout(timer)
        questions.delete(giveUp)
      }
    },
    giveUpQuestions() {
      for (const question of questions) question.abort()
    },
  }
}

function fetchOptions({ method, headers, body }: HttpRequest): RequestInit {
  const withType = body === undefined ? headers : { 'Content-Type': 'application/json', ...headers }
  return { method, headers: withType, body, cache: 'no-store' }
}

function dateOf({ headers }: Response): Pick<HttpReply, 'date'> {
  const date = Date.parse(headers.get('Date') ?? '')
  return date ? { date } : {}
}

async function textOf(response: Response, heard: () => void): Promise<string> {
  const decoder = new TextDecoder()
  const reader = response.body?.getReader()
  let text = ''
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    heard()
    text += decoder.decode(part.value, { stream: true })
  }
  return text + decoder.decode()
}
