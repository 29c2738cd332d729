import { shallowReactive } from 'vue'
import type { Scanned } from '../../catalogue/menu/scannedMenu'
import type { Store } from '../../catalogue/records/store'
import type { ItemOpener } from '../ItemOpener'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { onFirstUse } from '../../platform/onFirstUse'
import type { CodeFollower } from './CodeFollower'
import type { Scan } from './CodeReader'

/** A screen of one store on which people scan. */
export interface ScanningScreen {
  readonly store: Store
  readonly dishes: Pick<ItemOpener, 'openItem'>
  /** Shows what was scanned in place of the menu; missing: the screen has no menu. */
  readonly show?: (scanned: Scanned) => void
  /** True: people pay here, too. Lists and tills' baskets of another shop then lead to that shop. */
  readonly isShelf?: boolean
  /** Called when a till is asked for this code. */
  readonly onTill?: (code: string) => void
  /** Called when nothing can be had of a list that has led people here. Missing: they are told. */
  readonly onNothing?: () => void
}

/**
 * Scans codes, and does on the screen of a store what they stand for. Only the latest code counts, and only while the
 * screen is there.
 */
export class Scanning {
  readonly state = shallowReactive({ isReading: false })
  private readonly scanning = new Busy()
  private readonly follower: () => Promise<CodeFollower>

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: ScanningScreen,
  ) {
    this.follower = onFirstUse(async () => {
      const module = await import('./CodeFollower')
      return new module.CodeFollower(use, life, screen)
    })
  }

  /** Whether people can take things off a shelf here. */
  get isOffered(): boolean {
    const { hasScanAndGo, selectionRequiredCheckout } = this.screen.store
    return !!hasScanAndGo && !selectionRequiredCheckout
  }

  get isScanning(): boolean {
    return this.scanning.now
  }

  /** Opens the scanner, once even after two taps. */
  async scan(): Promise<void> {
    if (this.isScanning) return
    if (this.screen.isShelf) this.use.actions.record('Scan & Go start scan')
    this.forget()
    const text = await this.scanning.run(() => this.readCode())
    if (!text || this.life.ended) return
    this.use.actions.record('Scan & Go Scan recognised', { code: text })
    await this.act(text, (follower) => follower.read(text))
  }

  /** Stops waiting for codes that are still looked up. */
  forget(): void {
    this.life.ask(QUESTION)
    this.state.isReading = false
  }

  /** `hasMoved`: people have come to this store for the code, and aren't sent on to another one. */
  async follow(text: string, hasMoved = false): Promise<void> {
    await this.act(text, (follower) => follower.read(text, hasMoved), this.screen.onNothing)
  }

  /** Fetches the basket of a till that has sent the customer here. */
  async fetchTillBasket(code: string): Promise<void> {
    await this.act(code, (follower) => follower.askTill(code))
  }

  private async readCode(): Promise<string | null | undefined> {
    const module = await fetchLate(this.use, () => import('./scanners'))
    return module?.scanShelf(this.use, this.screen.store.id)
  }

  private async act(
    text: string,
    read: (follower: CodeFollower) => Promise<Scan | null>,
    onNothing?: () => void,
  ): Promise<void> {
    const counts = this.life.ask(QUESTION)
    this.state.isReading = true
    const follower = await fetchLate(this.use, this.follower)
    const scan = follower && (await read(follower))
    if (!counts()) return
    this.state.isReading = false
    if (!follower || !scan) return
    if (onNothing && scan.kind === 'unknown' && scan.isList) onNothing()
    else if (scan.kind !== 'noAnswer') await follower.answer(text, scan)
    else if ((await follower.offerAgain(scan.refusal)) && counts()) await this.act(text, read, onNothing)
  }
}

const QUESTION = 'what was scanned'
