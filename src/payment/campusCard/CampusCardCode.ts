/*
 * Fetches the card's token whenever the card's id in the customer's record changes, and once at
 * the start. The getters read one reactive state, which holds either a token or the mark of a
 * failure, so whoever shows the code needs no call of its own.
 */
import { shallowReactive, watch } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { openCode, type ShownCode } from '../codes/openCode'

/**
 * The code that the linked card shows to a till. It is fetched ahead: at the till, nobody wants to wait for a signal.
 */
export class CampusCardCode implements ShownCode {
  readonly state = shallowReactive({ token: '', failed: false })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    const card = () => use.customer.load()?.tesselRealId
    life.onEnd(watch(card, () => void this.fetch(), { immediate: true }))
  }

  async fetch(): Promise<void> {
    const counts = this.life.ask('campus card code')
    // Emptied before the check for a card, so that an unlinked card leaves no token behind.
    Object.assign(this.state, { token: '', failed: false })
    const { campusCard, customer } = this.use
    if (!customer.load()?.tesselRealId) return
    const token = await campusCard.fetchTesselToken().catch(() => null)
    // An empty token counts as a failure, just like a refusal, which became null above.
    if (counts()) Object.assign(this.state, { token: token ?? '', failed: !token })
  }

  get title(): string {
    return this.use.texts.t('QR_CODE')
  }

  get text(): string {
    return this.state.token
  }

  get trouble(): string | undefined {
    return this.state.failed ? this.use.texts.t('TESSEL_QR_CODE_ERROR') : undefined
  }

  async open(): Promise<void> {
    // Not awaited, so the code opens at once. `fetch` clears `failed` before its first await, so
    // the old trouble is already gone by then.
    if (this.state.failed) void this.fetch()
    await openCode(this.use, this.life, this)
  }
}
