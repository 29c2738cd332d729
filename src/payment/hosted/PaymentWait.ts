import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { CloudRecord, OpenPage } from '../../platform/platform'
import type { Taken } from './confirmPayment'
import type { PaymentLog } from './paymentLog'
import { readUpdate, type PaymentUpdate, type PaymentUpdateSource } from './paymentUpdates'

/** Keys by which a payment's result is found. */
export interface PaymentKeys {
  reference: string
  /** Key by which the backend is asked, in place of the reference. */
  askBy?: string
  /** Token that opens the result, where that has to be fetched. It stands in no log. */
  token?: string
  /** The transaction, where the phone knows the result and the backend may not. */
  taken?: Taken
}

const PAUSE = 5_000

/** Looks once for a payment's result. Null: there is none yet, or nobody can be reached. */
export async function lookForPayment(
  { accountBackend, platform }: Services,
  source: PaymentUpdateSource,
  { askBy, reference }: PaymentKeys,
  log: PaymentLog = () => {},
): Promise<PaymentUpdate | null> {
  const { collection, key, status } = source
  const told = status
    ? await accountBackend.get<CloudRecord>(status + encodeURIComponent(askBy ?? reference)).catch(() => null)
    : null
  const isUsable = told?.success === true && !told.err
  const question = /\w+(?=\?)/.exec(status ?? '')
  if (question) log(`polling ${question[0]} ${isUsable ? 'response' : 'error'}`, !isUsable)
  const update = isUsable ? readUpdate(source, told) : null
  if (update) return update
  const found = key
    ? platform.cloud.query(collection, [{ field: key, is: '==', value: reference }])
    : platform.cloud.get(`${collection}/${reference}`).then((record) => [{ record }])
  const records = await found.catch(() => null)
  const updates = records?.map(({ record }) => readUpdate(source, record)) ?? []
  return updates.find((one) => one !== null) ?? null
}

/**
 * The end of a wait. `late`: nobody has heard of the payment in time. `over`: nobody will pay any more, or the customer
 * has left.
 */
type WaitEnd = PaymentUpdate | 'late' | 'over'

/** What a provider's plugin says of a payment. `refused`: nobody pays, and they know why. `unknown`: nobody can tell. */
export type KitEnd = 'underWay' | 'refused' | 'unknown'

/** Waits until a payment that the provider takes by itself has ended, whatever screen shows meanwhile. */
export class PaymentWait {
  /** The end of the wait. The first of several answers counts. */
  readonly result: Promise<WaitEnd>
  private readonly life = new Lifetime()
  private page: OpenPage | null = null
  private isKitOpen = false
  private isLate = false
  private stopAsking = () => {}
  private tell!: (end: WaitEnd) => void

  constructor(
    private readonly use: Services,
    private readonly source: PaymentUpdateSource,
    private readonly keys: PaymentKeys,
    private readonly log: PaymentLog = () => {},
  ) {
    this.result = new Promise((resolve) => (this.tell = resolve))
    const { life } = this
    const { collection, key } = source
    const { events, platform } = use
    const condition = { field: key ?? '', is: '==', value: keys.reference } as const
    const hear = (record: CloudRecord | null) => this.hear(readUpdate(source, record))
    const failed = () => log('listen for updates error', true)
    life.onEnd(
      key
        ? platform.cloud.watchQuery(collection, [condition], ({ record }) => hear(record), failed)
        : platform.cloud.watch(`${collection}/${keys.reference}`, hear, failed),
    )
    life.onEnd(events.on('walletOpened', () => void this.look()))
    life.onEnd(events.on('userLogOut', () => this.end('over')))
    this.prolong()
  }

  /** Begins the time to wait anew. */
  prolong(): void {
    const { life, log, source } = this
    this.stopAsking()
    this.isLate = false
    const ask = () => {
      log('polling for updates')
      void this.look()
    }
    const stopPolling = source.status ? life.every(PAUSE, ask) : () => {}
    const stopWaiting = life.after(source.patience, () => {
      this.isLate = true
      stopPolling()
      // The phone may have slept since the last look.
      void this.look()
    })
    this.stopAsking = () => {
      stopPolling()
      stopWaiting()
    }
  }

  /** Waits for this page to close, since somebody may still be paying there. It closes with the result. */
  follow(page: OpenPage): void {
    this.page?.close()
    this.page = page
    page.follow({
      closed: () => {
        if (this.page === page) this.page = null
        void this.look()
      },
    })
  }

  closePage(): void {
    this.page?.close()
    this.page = null
    void this.look()
  }

  /**
   * Waits for a provider's plugin. A payment that it says is under way has its whole time anew. True: so it is, and
   * nobody has heard of its end.
   */
  async run(kit: () => Promise<KitEnd>): Promise<boolean> {
    this.isKitOpen = true
    const end = await kit()
    this.isKitOpen = false
    if (end === 'refused') this.end('over')
    else if (end === 'unknown') void this.look()
    else if (!this.life.ended) this.prolong()
    return end === 'underWay' && !this.life.ended
  }

  /** True while somebody may still be paying on the page or in the plugin. */
  get isOpen(): boolean {
    return this.page !== null || this.isKitOpen
  }

  end(how: WaitEnd): void {
    if (this.life.ended) return
    this.life.end()
    this.page?.close()
    this.tell(how)
  }

  private hear(update: PaymentUpdate | null): void {
    if (update) this.end(update)
  }

  private async look(): Promise<void> {
    const { keys, life, log, source, use } = this
    if (life.ended) return
    const update = await lookForPayment(use, source, keys, log)
    if (update) this.end(update)
    else if (this.isLate && !this.isOpen && !life.ended) {
      log(`automatically stop listening after ${source.patience / 60_000} minutes`)
      this.end('late')
    }
  }
}

declare module '../../foundation/Events' {
  interface AppEvents {
    /** People have opened their wallet, and want to see at once what they have paid. */
    walletOpened: undefined
  }
}
