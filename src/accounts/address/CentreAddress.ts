import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { FoundAddress, Position } from '../../platform/platform'

/** Milliseconds between two requests while the map moves. */
const BETWEEN_LOOK_UPS = 500
/** Milliseconds after which `settled` waits no longer. */
const PATIENCE = 5_000

/** Keeps finding the address of the map's centre as the map moves. Only the latest request counts. */
export class CentreAddress {
  private lastLookUp = -Infinity
  /** The request for the present centre's address. Null: there is none. */
  private answer: Promise<void> | null = null

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly centre: () => Position,
    private readonly found: (address: FoundAddress) => void,
  ) {}

  lookUp(): void {
    this.lastLookUp = Date.now()
    this.follow((isLast) => this.askMapService(isLast))
  }

  /** Looks the address up, unless that was done just before: then `settled` does it. */
  lookUpSoon(): void {
    this.answer = null
    if (Date.now() - this.lastLookUp >= BETWEEN_LOOK_UPS) this.lookUp()
  }

  /** Waits for an address that `find` looks for in another way. `find` resolves with false when there is none. */
  follow(find: (isLast: () => boolean) => Promise<boolean>): void {
    const isLast = this.life.ask('address')
    this.answer = find(isLast).then((isFound) => {
      if (!isFound && isLast()) this.answer = null
    })
  }

  /** Ignores the answer to a request that is still under way. */
  forget(): void {
    this.life.ask('address')
    this.answer = null
  }

  /** Waits for the address of the present centre, but not for ever. */
  async settled(): Promise<void> {
    if (!this.answer) this.lookUp()
    await Promise.race([this.answer, this.life.pause(PATIENCE)])
  }

  private async askMapService(isLast: () => boolean): Promise<boolean> {
    const { notices, platform, texts } = this.use
    try {
      const address = await platform.geocoder.addressAt(this.centre())
      if (!isLast()) return false
      if (address) this.found(address)
      else void notices.alert(texts.t('NO_RESULTS_FOUND'))
      return true
    } catch (error) {
      if (isLast()) void notices.alert(texts.t('GEOCODER_FAILED_DUE_TO__REASON_', { reason: String(error) }))
      return false
    }
  }
}
