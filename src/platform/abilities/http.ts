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
   * Gives up all requests that only read. After a time without a signal, their connections may be dead, and a browser
   * opens just a few. Requests that send something go on.
   */
  giveUpQuestions(): void
}
