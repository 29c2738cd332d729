import { shallowReactive } from 'vue'
import type { Store } from '../../catalogue/records/store'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { changedDonation, roundUpAmount, tipOf } from './giftAmounts'

/** The choice among the tips that lets people name one themselves. */
export const OWN_AMOUNT = 0

/** What the customer gives on top of the order's price. */
export class GiftsCtrl {
  readonly state = shallowReactive({
    /** The tip that is being chosen; null while the choices are closed. */
    chosenTip: null as number | null,
  })
  /** True until people were asked to round up: that happens once a visit. */
  private offersRoundUp: boolean

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly store: Store,
    private readonly total: () => number,
  ) {
    this.offersRoundUp = store.showRoundUpDonationPrompt
  }

  get donation(): number {
    return this.use.cart.state.wishes.donation
  }

  set donation(donation: number) {
    this.use.cart.wish({ donation })
  }

  get tip(): number {
    return this.use.cart.state.wishes.tip
  }

  set tip(tip: number) {
    this.use.cart.wish({ tip })
  }

  money(amount: number): string {
    return this.use.currency.format(amount, this.store.currency)
  }

  /**
   * The tips to choose from. When the basket changes, the tip stays as it is, and its percentage is no longer marked.
   */
  get tips(): { id: number; name: string; isChosen: boolean }[] {
    return this.store.tippingOptions.map((option) => ({
      id: option.id,
      name: option.type === 'percentage' ? `${option.value}%` : this.money(option.value),
      isChosen: this.state.chosenTip === option.id && this.tip === tipOf(option, this.total(), this.ratio),
    }))
  }

  get explainsDonation(): boolean {
    return !!(this.store.charityMessage || this.store.donationImageFilename)
  }

  changeDonation(change: 1 | -1): void {
    this.donation = changedDonation(this.donation, change, this.store)
  }

  async openCharityInfoModal(): Promise<void> {
    const { charityMessage, donationImageFilename: file } = this.store
    const picture = file && !file.includes('default.') ? `${this.use.images.imgUrl}/stores/${file}` : ''
    const words = { message: charityMessage, picture }
    await openLate(this.use, this.life, () => import('./CharitySheet.vue'), words)
  }

  expandTippingAmountRow(): void {
    const [first] = this.store.tippingOptions
    if (first) this.chooseTip(first.id)
  }

  chooseTip(id: number): void {
    const choice = this.store.tippingOptions.find((option) => option.id === id)
    if (!choice) return
    this.state.chosenTip = id
    this.tip = tipOf(choice, this.total(), this.ratio)
  }

  /** The window changes the tip as people type, so it doesn't matter how it closes. */
  async openTippingAmountModal(): Promise<void> {
    const { store, state } = this
    state.chosenTip = OWN_AMOUNT
    const question = {
      code: store.currency,
      tip: this.tip,
      subtotal: this.money(this.total()),
      change: (tip: number) => (this.tip = tip),
    }
    await openLate(this.use, this.life, () => import('./TipSheet.vue'), question)
  }

  /** Asks once whether people round up with a donation, unless they give one already. False: nobody was asked. */
  async offerRoundUp(): Promise<boolean> {
    if (!this.offersRoundUp || this.donation > 0) return false
    this.offersRoundUp = false
    const amount = roundUpAmount(this.total(), this.ratio)
    if (amount <= 0) return false
    const { platform, texts } = this.use
    const given = await platform.dialogs.alert({
      title: texts.t('ROUND_UP_WITH_DONATION'),
      message: texts.t('WOULD_YOU_LIKE_TO_ROUND_UP_YOUR_ORDER_WITH_A_DONATION_OF__AMOUNT_', {
        amount: this.money(amount),
      }),
      buttons: [
        { text: texts.t('NO_THANKS'), answer: 0 },
        { text: texts.t('OK'), answer: amount },
      ],
    })
    if (given) this.donation += given
    return true
  }

  private get ratio(): number {
    return this.use.currency.getLowestDenominationRatios()[this.store.currency] ?? 100
  }
}
