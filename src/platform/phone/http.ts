import { Capacitor, CapacitorHttp, type HttpResponse } from '@capacitor/core'
import { patience } from '../browser/http'
import type { HttpAbility, HttpReply, HttpRequest } from '../platform'
import { within } from '../within'

const nobody: HttpReply = { status: 0, text: '' }

/**
 * How many times its timeout a request may take. The phone itself notices a silent server, but a large reply over a
 * weak signal takes longer. After this, nothing more will come.
 */
const LONGEST = 5

/** Requests that the phone sends itself. From a page, a backend would accept only those of an origin that it knows. */
export function phoneHttp(): HttpAbility {
  const questions = new Set<() => void>()
  return {
    send: (request) =>
      new Promise((resolve) => {
        const giveUp = () => resolve(nobody)
        if (request.method === 'GET') questions.add(giveUp)
        const timeout = request.timeout ?? patience[request.method]
        within(timeout * LONGEST, ask(request, timeout))
          .then(resolve, giveUp)
          .finally(() => questions.delete(giveUp))
      }),
    giveUpQuestions() {
      for (const giveUp of questions) giveUp()
    },
  }
}

async function ask({ body, headers, method, url }: HttpRequest, timeout: number): Promise<HttpReply> {
  const response = await CapacitorHttp.request({
    url,
    method,
    headers: {
      // iPhones keep replies, and answer from them.
      'Cache-Control': 'no-cache',
      ...(body !== undefined && { 'Content-Type': 'application/json' }),
      ...headers,
    },
    data: body,
    connectTimeout: timeout,
    readTimeout: timeout,
  })
  const date = Date.parse(headerOf(response, 'date'))
  return { status: response.status, text: textOf(response), ...(date && { date }) }
}

const headerOf = ({ headers }: HttpResponse, wanted: string): string =>
  Object.entries(headers).find(([name]) => name.toLowerCase() === wanted)?.[1] ?? ''

/** The phone hands JSON on as it has read it. Where that is a text, Android has only taken the quotes off. */
function textOf(response: HttpResponse): string {
  const data = response.data as unknown
  const isJson = headerOf(response, 'content-type').includes('application/json')
  // An iPhone reads words about an error into an empty reply.
  const isEmpty = headerOf(response, 'content-length') === '0'
  if (isEmpty || data === '' || data === undefined) return ''
  if (typeof data !== 'string') return JSON.stringify(data)
  if (!isJson) return data
  return Capacitor.getPlatform() === 'android' ? `"${data}"` : JSON.stringify(data)
}
