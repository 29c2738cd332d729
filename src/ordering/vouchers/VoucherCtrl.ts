import { shallowReactive } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate, openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { until } from '../../foundation/screens/until'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { VoucherScreen } from './voucherScreen'

const loadSheet = () => import('./VoucherSheet.vue')

/** A voucher, or for events a cost centre, that opens an allowance. */
export class VoucherCtrl {
  readonly state = shallowReactive({
    /** What stands in the field for a code: also one that somebody brought along, and that got no answer. */
    code: '',
  })
  private readonly checking = new Busy()
  private readonly scanning = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: VoucherScreen,
  ) {
    // People who come back from adding a card find their code again.
    if (!use.cart.state.wishes.voucher) this.state.code = screen.order.sentVoucher
  }

  get isBusy(): boolean {
    return this.checking.now
  }

  get title(): TextKey {
    return this.isCostCentre ? 'ADD_COST_CENTRE' : 'ADD_VOUCHER_CODE'
  }

  get question(): TextKey {
    return this.isCostCentre ? 'ENTER_COST_CENTRE' : 'REDEEM_VOUCHER_CODE'
  }

  /** Fetches the window early where a code can be typed without a network, too. */
  prepare(): void {
    loadSheet().catch(() => {})
  }

  async open(): Promise<void> {
    await openLate(this.use, this.life, loadSheet, { voucher: this })
  }

  /** Takes a code with which people come. It is checked once their order has a time. */
  async bring(code: string): Promise<void> {
    await until(this.life, () => this.screen.order.time !== null)
    await this.check(code)
  }

  /** True: somebody else pays now. Else people hear why not, and everything stays as it was. */
  async check(typed: string): Promise<boolean> {
    const code = typed.trim()
    const { order, tenders } = this.screen
    if (!code) return false
    if (order.time === null) return this.refuse('COUPON_WARNING')
    // The order names the code, whatever it is good for.
    order.sentVoucher = code
    if (this.screen.isShelf && !this.use.platform.network.isOnline()) {
      this.use.notices.toast(this.use.texts.t('YOUR_CODE_GOES_WITH_YOUR_ORDER___'))
      return true
    }
    try {
      const isAccepted = await this.checking.run(() => tenders.redeem(code))
      if (isAccepted) this.state.code = ''
      return isAccepted === false ? this.refuse('THE_CODE_YOU_ENTERED_IS_INVALID') : isAccepted === true
    } catch {
      this.state.code ||= code
      return this.refuse('THERE_WAS_AN_ERROR_PLEASE_TRY_AGAIN', 'ERROR')
    }
  }

  async scan(): Promise<boolean> {
    const log = `${this.screen.isShelf ? 'Scan & Go' : 'Checkout'} Coupon`
    const code = await this.scanning.run(async () => {
      const scanner = await fetchLate(this.use, () => import('./scanVoucher'))
      return scanner?.scanVoucher(this.use, log)
    })
    if (!code) return false
    this.use.actions.record(`${log} Scan recognised`, { code })
    return this.check(code)
  }

  private get isCostCentre(): boolean {
    const { order, store } = this.screen
    return order.orderType === ORDER_TYPE.hospitality && store.hasHospitality && !store.hasOfficeCollection
  }

  private refuse(reason: TextKey, title: TextKey = 'WARNING'): false {
    const { notices, texts } = this.use
    // Who has left before the answer came may still use the code.
    if (!this.life.ended) void notices.alert(texts.t(reason), texts.t(title))
    return false
  }
}
