import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { FoundAddress, Position } from '../../platform/platform'

type Uses = Pick<Services, 'notices' | 'platform' | 'texts'>

/** Milliseconds between two questions. */
const BETWEEN_LOOK_UPS = 500
/** Milliseconds for which an answer is awaited. */
const PATIENCE = 5_000

/** Asks for the address of the map's centre, wherever the map goes. Of several questions the newest counts. */
export class CentreAddress {
  private lastLookUp = -Infinity
  /** The address of the present centre, once it is there. Null: nobody has asked for it. */
  private answer: Promise<void> | null = null

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
    private readonly centre: () => Position,
    private readonly found: (address: FoundAddress) => void,
  ) {}

  lookUp(): void {
    this.lastLookUp = Date.now()
    this.follow((isLast) => this.askMapService(isLast))
  }

  /** Looks the address up, unless somebody just did: then it is asked for once it is needed. */
  lookUpSoon(): void {
    this.answer = null
    if (Date.now() - this.lastLookUp >= BETWEEN_LOOK_UPS) this.lookUp()
  }

  /** Takes an address that is found in another way. `find` resolves with false when there is none. */
  follow(find: (isLast: () => boolean) => Promise<boolean>): void {
    const isLast = this.life.ask('address')
    this.answer = find(isLast).then((isFound) => {
      if (!isFound && isLast()) this.answer = null
    })
  }

  /** Forgets an address that is still awaited: it would come too late. */
  forget(): void {
    this.life.ask('address')
    this.answer = null
  }

  /** Resolves when the address is that of the centre, but doesn't wait for ever. */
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
