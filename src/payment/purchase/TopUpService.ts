import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { fetchLate } from '../../foundation/screens/fetchLate'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { PaymentProviderId } from '../../foundation/settings/payment'
import type { PaymentKeys } from '../hosted/PaymentWait'
import { chargingOf } from './charges'
import { hasNetwork } from './hasNetwork'
import type { Credit, Purchase } from './purchase'
import type { TopUp } from './TopUp'
import { TopUpNotes, type Step, type TopUpNote } from './TopUpNotes'

/** The end of a top-up. People have been told, except of `bought`. `unknown`: they may have paid. */
export type TopUpEnd = 'bought' | 'refused' | 'unknown'

/** Buys credit. It goes on when its screen is left, and when the app is killed. */
export class TopUpService {
  readonly state = shallowReactive({
    /** The purchase that is under way. Charge buttons rest meanwhile, on every screen. */
    charging: null as Purchase | null,
    /** The last one that may still be paid on its page. People hear of it before they pay again. */
    awaited: null as Purchase | null,
  })
  private readonly notes: TopUpNotes
  private turn: Promise<unknown> = Promise.resolve()

  /** The charge of a provider may need any service. */
  constructor(private readonly use: Services) {
    this.notes = new TopUpNotes(use)
    use.events.on('userLogOut', () => Object.assign(this.state, { charging: null, awaited: null }))
  }

  async buy(what: Purchase<Credit>): Promise<TopUpEnd> {
    const { paymentProvider } = this.use
    if (this.state.charging || !hasNetwork(this.use)) return 'refused'
    this.state.charging = what
    try {
      const topUp = await this.begin(what, paymentProvider.state.selectedPaymentProvider)
      // The customer may have signed out meanwhile.
      if (!topUp || this.state.charging !== what) return 'refused'
      const charged = await topUp.charge()
      return typeof charged === 'string' ? charged : await this.inTurn(() => topUp.settle(charged))
    } finally {
      this.release(what)
      if (this.state.awaited === what) this.state.awaited = null
      this.notes.leave(what)
    }
  }

  /** Lets people buy again, while this purchase waits on a page of its own. */
  release(what: Purchase): void {
    if (this.state.charging === what) Object.assign(this.state, { charging: null, awaited: what })
  }

  /** Notes how far a top-up has come, in case the app is killed. `keys`: of its payment on a page. */
  note(what: Purchase, step: Step, keys?: PaymentKeys): Promise<void> {
    return this.notes.write(what, step, keys)
  }

  /** Whether another tab has turned the payment into credit already. */
  isElsewhere(what: Purchase): Promise<boolean> {
    return this.notes.isElsewhere(what)
  }

  /** Forgets a top-up that has ended, or never began. */
  forget(what: Purchase): Promise<void> {
    return this.notes.forget(what)
  }

  /** Brings top-ups to their end that nobody waits for any more. If nobody has paid, nothing is said. */
  async resume(): Promise<void> {
    this.use.events.emit('walletOpened')
    const left = await this.notes.left(Date.now())
    await Promise.all(left.map((note) => this.takeUp(note)))
  }

  private async takeUp(note: TopUpNote): Promise<void> {
    // Another visit of the wallet is looking for it already.
    if (this.notes.isAwaited(note)) return
    const { amount, buys, method, provider, storeId } = note
    const store = this.use.stores.getStore(storeId) ?? null
    const what = { amount, buys, method, store, life: new Lifetime() }
    try {
      const topUp = await this.begin(what, provider, note)
      const charged = await topUp?.takeUp(note)
      if (topUp && charged) await this.inTurn(() => topUp.settle(charged))
    } finally {
      this.notes.leave(what)
    }
  }

  /** Fetches the modules for a top-up. Null: it can't be had, and people know. */
  private async begin(
    what: Purchase<Credit>,
    provider: PaymentProviderId,
    note?: TopUpNote,
  ): Promise<TopUp | null> {
    this.notes.begin(what, provider, note)
    const load = () => Promise.all([import('./TopUp'), chargingOf(provider)])
    const [module, charging] = (await fetchLate(this.use, load)) ?? []
    return module && charging ? new module.TopUp(this.use, what, provider, charging) : null
  }

  /**
   * Does one purchase after the other: the backend takes one at a time, and what was paid on a page may come while
   * another is made.
   */
  private inTurn<Answer>(work: () => Promise<Answer>): Promise<Answer> {
    const mine = this.turn.then(work)
    this.turn = mine.catch(() => {})
    return mine
  }
}
