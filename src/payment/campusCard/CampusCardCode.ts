import { shallowReactive, watch } from 'vue'
import { openLate } from '../../foundation/screens/fetchWindow'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'brightness' | 'campusCard' | 'customer' | 'notices' | 'platform'>

/** What the linked card shows to a till. It is fetched ahead: at the till, nobody wants to wait for a signal. */
export class CampusCardCode {
  readonly state = shallowReactive({ token: '', failed: false })

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
  ) {
    const card = () => use.customer.load()?.tesselRealId
    life.onEnd(watch(card, () => void this.fetch(), { immediate: true }))
  }

  async fetch(): Promise<void> {
    const counts = this.life.ask('campus card code')
    Object.assign(this.state, { token: '', failed: false })
    const { campusCard, customer } = this.use
    if (!customer.load()?.tesselRealId) return
    const token = await campusCard.fetchTesselToken().catch(() => null)
    if (counts()) Object.assign(this.state, { token: token ?? '', failed: !token })
  }

  async open(): Promise<void> {
    const { brightness } = this.use
    if (this.state.failed) void this.fetch()
    brightness.increaseBrightnessToMax()
    await openLate(this.use, this.life, () => import('./CampusCodeSheet.vue'), { code: this })
    brightness.checkAndResetBrightness()
  }
}
