import { shallowReactive, watch } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { Trade } from '../../orders/records/trade'
import { nextStaffCode, codeForTill } from '../../orders/tracking/orderCodes'

/** The codes of an order that are held to scanners. While one shows, the screen is as bright as it can be. */
export class OrderCodesCtrl {
  readonly state = shallowReactive({ staff: '', till: '' })

  constructor({ brightness }: Services, life: Lifetime, order: () => Trade) {
    const draw = (trade: Trade) => {
      this.state.staff = nextStaffCode(trade, this.state.staff, Date.now())
      this.state.till = codeForTill(trade)
    }
    life.onEnd(watch(order, draw, { immediate: true }))
    // The screen would forget how bright it was if it were raised again.
    const light = (shows: boolean) =>
      shows ? brightness.increaseBrightnessToMax() : brightness.checkAndResetBrightness()
    life.onEnd(watch(() => !!(this.state.staff || this.state.till), light, { immediate: true }))
    life.onEnd(() => brightness.checkAndResetBrightness())
  }
}
