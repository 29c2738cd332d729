import { AccountChanged } from '../foundation/http/AccountChanged'
import { isAnswer } from '../foundation/http/reply'
import { anyReply, type CacheUse } from '../foundation/http/HttpService'
import type { Services } from '../foundation/services'
import type { Reader } from '../foundation/values/reader'
import { patience } from '../platform/browser/http'

/**
 * Sends requests for the signed-in customer. Rejects when the account has changed before the answer came, so that no
 * customer sees another's data, and when the answer can't be read, such as a web page.
 */
export class AccountBackend {
  constructor(private readonly use: Services) {}

  /** Without a reader, the answer may also be null. */
  get<Reply>(path: string, reader: Reader<Reply>): Promise<Reply>
  get<Reply>(path: string): Promise<Reply | null>
  get(path: string, reader: Reader<unknown> = anyReply): Promise<unknown> {
    return this.ownAnswer(this.use.http.get(this.address(path), reader))
  }

  /** Asks the backend; while the app starts or the phone is offline, the stored copy answers. */
  cached<Reply>(path: string, reader: Reader<Reply>, how?: CacheUse): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.cached(this.address(path), reader, how))
  }

  post<Reply>(path: string, body: object, reader: Reader<Reply>, timeout?: number): Promise<Reply>
  post<Reply>(path: string, body?: object, reader?: undefined, timeout?: number): Promise<Reply | null>
  post(path: string, body: object = {}, reader?: Reader<unknown>, timeout?: number): Promise<unknown> {
    return this.ownAnswer(this.use.http.post(this.address(path), body, reader, timeout))
  }

  /** Asks what needs a body. Asking again does no harm, so nobody waits as long as for something that is sent. */
  ask<Reply>(path: string, question: object, reader: Reader<Reply>): Promise<Reply> {
    return this.post(path, question, reader, patience.GET)
  }

  /** Forgets the stored copy of an answer. */
  forget(path: string): void {
    this.use.http.forget(this.address(path))
  }

  address(path: string): string {
    return this.use.build.getServerUrl() + path
  }

  private async ownAnswer<Reply>(answer: Promise<Reply>): Promise<Reply> {
    const sameAccount = this.use.session.watch()
    const outcome = await answer.then(
      (reply) => () => (isAnswer(reply) ? reply : Promise.reject(reply)),
      (error: unknown) => () => {
        throw error
      },
    )
    if (!sameAccount()) throw new AccountChanged()
    return outcome()
  }
}
