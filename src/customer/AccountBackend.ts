import { AccountChanged } from '../foundation/http/AccountChanged'
import { isAnswer } from '../foundation/http/reply'
import { anyReply, type CacheUse } from '../foundation/http/HttpService'
import type { Services } from '../foundation/services'
import type { Reader } from '../foundation/values/reader'

type Uses = Pick<Services, 'http' | 'build' | 'session'>

/**
 * Asks the partner's backend on behalf of the signed-in customer. An answer that arrives after the account has changed
 * is refused, so that nothing of one customer reaches the next; so is a web page or half a record in the place of an
 * answer, since it saves nothing.
 */
export class AccountBackend {
  constructor(private readonly use: Uses) {}

  get<Reply>(path: string, reader: Reader<Reply> = anyReply): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.get(this.address(path), reader))
  }

  /** Asks the backend; while the app starts or the phone is offline, the stored copy answers. */
  cached<Reply>(path: string, reader: Reader<Reply>, how?: CacheUse): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.cached(this.address(path), reader, how))
  }

  post<Reply>(
    path: string,
    body: object = {},
    reader?: Reader<Reply>,
    timeout?: number,
  ): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.post<Reply | null>(this.address(path), body, reader, timeout))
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

declare module '../foundation/services' {
  interface Services {
    readonly accountBackend: AccountBackend
  }
}
