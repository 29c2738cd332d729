import type { Services } from '../../foundation/services'
import type { PaymentProviderId } from '../../foundation/settings/payment'
import { KeptList } from '../../foundation/storage/KeptList'
import { generateUUID } from '../../foundation/values/ids'
import type { PaymentKeys } from '../hosted/PaymentWait'
import { isOrder, type Credit, type Purchase } from './purchase'

/**
 * The last step that a top-up has taken. `asking`: a card or a plugin was asked for the money. `page`: it may have been
 * paid elsewhere. `buying`: the charge was sent. `adding`: the money has gone, and the credit was asked for.
 */
export type Step = 'asking' | 'page' | 'buying' | 'adding'

export interface TopUpNote extends Pick<Purchase<Credit>, 'amount' | 'buys' | 'method'> {
  id: string
  time: number
  provider: PaymentProviderId
  storeId: number | null
  /** Customer who pays: others who use the phone get nothing of it. */
  ownerId?: number
  step: Step
  keys?: PaymentKeys
}

const KEY = 'topUps'
/** Milliseconds for which a payment is looked for. People may look at their money only after a weekend. */
const WEEK = 7 * 86_400_000

const isNote = (entry: Partial<TopUpNote> | null): entry is TopUpNote =>
  !!entry?.id &&
  !!entry.step &&
  !!entry.buys &&
  typeof entry.amount === 'number' &&
  typeof entry.time === 'number'

const notesIn = (stored: unknown): readonly TopUpNote[] =>
  Array.isArray(stored) ? stored.filter(isNote) : []

/**
 * The phone's notes on top-ups that haven't ended, also when the app is killed, or when a session ends while somebody
 * pays at their bank.
 */
export class TopUpNotes {
  private readonly kept: KeptList<TopUpNote>
  /** Top-ups that somebody waits for. */
  private readonly awaited = new Map<Purchase, Pick<TopUpNote, 'id' | 'provider'>>()

  /** Top-ups that the phone couldn't write down. */
  private readonly unkept = new Set<string>()

  constructor(private readonly use: Services) {
    this.kept = new KeptList(use, KEY, notesIn)
    use.events.on('userLogOut', () => this.awaited.clear())
  }

  isAwaited({ id }: TopUpNote): boolean {
    return Array.from(this.awaited.values()).some((one) => one.id === id)
  }

  /** Notes that somebody waits for a top-up from now on. `note`: of an earlier run. */
  begin(what: Purchase, provider: PaymentProviderId, note?: TopUpNote): void {
    this.awaited.set(what, { id: note?.id ?? generateUUID(), provider })
  }

  /** Notes that nobody waits for a top-up any more. */
  leave(what: Purchase): void {
    this.awaited.delete(what)
  }

  /** Writes down a step. On a phone that can't keep it, people still top up. */
  async write(what: Purchase, step: Step, keys?: PaymentKeys): Promise<void> {
    const begun = this.awaited.get(what)
    const { amount, buys, method, store } = what
    if (!begun || isOrder(buys)) return
    const change = (notes: readonly TopUpNote[]) => {
      const known = notes.find(({ id }) => id === begun.id)
      const ownerId = this.use.customer.load()?.id
      const note = {
        ...begun,
        ownerId,
        time: Date.now(),
        amount,
        buys,
        method,
        storeId: store?.id ?? null,
      }
      return [...notes.filter((one) => one !== known), { ...note, ...known, ...(keys && { keys }), step }]
    }
    await this.kept.change(change).then(
      () => this.unkept.delete(begun.id),
      () => this.unkept.add(begun.id),
    )
  }

  async forget(what: Purchase): Promise<void> {
    const id = this.awaited.get(what)?.id
    if (id) await this.kept.change((notes) => notes.filter((note) => note.id !== id)).catch(() => {})
  }

  /** Whether another tab has gone on with a top-up that was paid on a page. Banks lead back to a new one. */
  async isElsewhere(what: Purchase): Promise<boolean> {
    const id = this.awaited.get(what)?.id
    const note = this.kept.entries.find((one) => one.id === id)
    return !!note && (await this.askDisk())(note)
  }

  /** The customer's top-ups that nobody waits for. */
  async left(now: number): Promise<TopUpNote[]> {
    await this.kept.read()
    const isElsewhere = await this.askDisk()
    const isLeft = (note: TopUpNote) => this.isAwaited(note) || (now - note.time < WEEK && !isElsewhere(note))
    await this.kept.change((notes) => (notes.every(isLeft) ? notes : notes.filter(isLeft))).catch(() => {})
    const customer = this.use.customer.load()?.id
    return this.kept.entries.filter((note) => note.ownerId === customer && !this.isAwaited(note))
  }

  /** Tells of a note whether another tab has changed it since, or ended its top-up. */
  private async askDisk(): Promise<(note: TopUpNote) => boolean> {
    const stored = await this.use.storage.getCustomData(KEY).catch(() => null)
    // A sign-out has emptied the phone, but not what somebody has paid.
    const known = Array.isArray(stored) ? notesIn(stored) : null
    return ({ id, step }) =>
      !this.unkept.has(id) && known?.some((one) => one.id === id && one.step === step) === false
  }
}
