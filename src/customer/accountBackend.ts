import { AccountChanged } from '../foundation/http/accountChanged'
import { isNoPage, type IsAnswer } from '../foundation/http/answers'
import type { CacheUse } from '../foundation/http/httpService'
import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'http' | 'build' | 'session'>

/**
 * Asks the partner's backend on behalf of the signed-in customer. What arrives after the account has changed is
 * refused, so that nothing of one customer reaches the next. So is a page: nothing was saved where one answers.
 */
export class AccountBackend {
  constructor(private readonly use: Uses) {}

  get<Reply>(path: string): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.get<Reply | null>(this.address(path)))
  }

  /** Answered from the stored copy while the app starts or the phone is offline. */
  cached<Reply>(path: string, isAnswer: IsAnswer, how?: Pick<CacheUse, 'plainCache'>): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.get<Reply>(this.address(path), { isAnswer, ...how }))
  }

  post<Reply>(path: string, body: object = {}): Promise<Reply | null> {
    return this.ownAnswer(this.use.http.post<Reply | null>(this.address(path), body))
  }

  address(path: string): string {
    return this.use.build.getServerUrl() + path
  }

  private async ownAnswer<Reply>(answer: Promise<Reply>): Promise<Reply> {
    const sameAccount = this.use.session.watch()
    const outcome = await answer.then(
      (reply) => () => (isNoPage(reply) ? reply : Promise.reject(reply)),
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
