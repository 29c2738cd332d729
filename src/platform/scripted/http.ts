import { browserHttp, type Fetch } from '../browser/http'
import type { HttpAbility, HttpRequest } from '../platform'

/** Real requests to a server in the same process, and a record of what was sent. */
export function scriptedHttp(answer: Fetch): HttpAbility & { sent: HttpRequest[] } {
  const sent: HttpRequest[] = []
  const http = browserHttp(answer)
  return {
    ...http,
    sent,
    send(request) {
      sent.push(request)
      return http.send(request)
    },
  }
}
