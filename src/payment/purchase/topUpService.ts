import { shallowReactive } from 'vue'
import type { Charge, Purchase } from './purchase'
import type { Uses } from './TopUp'

/** What has become of a top-up. People have been told, but for `bought`. `unknown`: they may have paid. */
export type TopUpEnd = 'bought' | 'refused' | 'unknown'

/** Buys credit. It goes on when its screen is left. */
export class TopUpService {
  /** Charge buttons rest meanwhile, on every screen. */
  readonly state = shallowReactive({ charging: null as Purchase | null })
  private turn: Promise<unknown> = Promise.resolve()

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => (this.state.charging = null))
  }

  async buy(what: Purchase, charge: Charge): Promise<TopUpEnd> {
    if (this.state.charging) return 'refused'
    if (!this.use.platform.network.isOnline()) {
      void this.use.notices.tellProblem(
        'NO_NETWORK_CONNECTIVITY',
        'PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN',
      )
      return 'refused'
    }
    this.state.charging = what
    try {
      const { TopUp } = await import('./TopUp')
      const topUp = new TopUp(this.use, what)
      const charged = await charge(what)
      return charged ? await this.inTurn(() => topUp.settle(charged)) : 'refused'
    } finally {
      this.release(what)
    }
  }

  /** People can buy again: this one waits on a page of its own. */
  release(what: Purchase): void {
    if (this.state.charging === what) this.state.charging = null
  }

  /** The backend takes one purchase at a time, and what was paid on a page may come while another is made. */
  private inTurn<Answer>(work: () => Promise<Answer>): Promise<Answer> {
    const mine = this.turn.then(work)
    this.turn = mine.catch(() => {})
    return mine
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly topUps: TopUpService
  }
}
