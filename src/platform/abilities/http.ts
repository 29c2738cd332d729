export interface HttpRequest {
  method: 'GET' | 'POST'
  url: string
  headers?: Record<string, string>
  body?: string
  /** Milliseconds after which the request counts as unanswered. */
  timeout?: number
}

/** Status 0: nobody answered. */
export interface HttpReply {
  status: number
  text: string
  /** When it was sent, by the server's clock, in milliseconds since the epoch; missing where it doesn't say. */
  date?: number
}

export interface HttpAbility {
  /** Sends a request. It never rejects: no answer is a reply with status 0. */
  send(request: HttpRequest): Promise<HttpReply>
  /**
   * Gives up all requests that only ask for something: after a time without a signal, connections may be dead without
   * anybody noticing, and a browser opens just a few. What was sent keeps its time.
   */
  giveUpQuestions(): void
}
