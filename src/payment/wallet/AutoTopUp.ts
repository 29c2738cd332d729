import { shallowReactive } from 'vue'
import type { RenewalKeeper } from '../../customer/CreditService'
import type { CreditRenewal } from '../../customer/records'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { idFilterComparator } from '../../foundation/values/lists'
import { fitRenewal, newRenewal } from './renewal'
import type { TopUpAmounts } from './topUpAmounts'

interface Profile {
  /** Provider of the badge; 0: the credit of the app. */
  paymentProviderId: number
  offered: TopUpAmounts
  /** Amount that replaces one that is no longer offered; missing: the lowest. */
  otherAmount?: number
  /** `soon`: saved by itself after a change. `button`: saved by a tap. */
  saved: 'soon' | 'button'
  /** Folder that keeps the settings for the app's credit; missing: the customer's own account. */
  keeper?: RenewalKeeper
}

/** Reason for saving, as the log names it: the customer, who hears of it, or a card that is gone. */
type Saving = 'Save' | 'on load cancel'

/** Milliseconds before changes are saved, so that several are sent at once. */
const PAUSE = 3_000

/** Lets the backend top up one balance by itself, as long as the customer wants that. */
export class AutoTopUp {
  readonly state = shallowReactive({
    /** Settings as they show; null: nobody knows them. */
    settings: null as CreditRenewal | null,
    trouble: null as TextKey | null,
  })
  /** Settings that the backend has confirmed. */
  private confirmed: CreditRenewal | null = null
  /** Settings that were sent last. The backend may not have taken them yet. */
  private sent: CreditRenewal | null = null
  private turn = Promise.resolve()
  /** Ends with the window in which settings are changed. */
  private window: Lifetime | null = null
  private stop = () => {}

  constructor(
    private readonly use: Services,
    private readonly profile: Profile,
  ) {}

  get isSavedByButton(): boolean {
    return this.profile.saved === 'button'
  }

  get offered(): TopUpAmounts {
    return this.profile.offered
  }

  async load(): Promise<void> {
    const { credit, platform } = this.use
    const { offered, otherAmount, paymentProviderId } = this.profile
    this.state.trouble = null
    // Otherwise, the answer may be older than a change that is being saved.
    await this.turn
    try {
      const stored = paymentProviderId
        ? (await credit.getPaymentTenderRenewals([paymentProviderId])).find(
            (one) => one.paymentProviderId === paymentProviderId,
          )
        : await credit.getCreditRenewal(this.profile.keeper)
      const settings = { ...newRenewal(offered, paymentProviderId), ...stored, paymentProviderId }
      // Changes that somebody makes meanwhile stay.
      if (this.state.settings !== this.sent) return
      // Settings by which people are charged show as they are, even where the site no longer offers them.
      const isTrue = settings.active || this.isSavedByButton
      this.confirmed = this.sent = isTrue ? settings : fitRenewal(settings, offered, otherAmount)
      this.state.settings = this.confirmed
    } catch (refusal) {
      if (!this.state.settings) this.state.trouble = reasonOf(refusal, platform)
    }
  }

  /**
   * Switches automatic top-ups off when the card that pays them is gone. `cards`: all that the provider has for sure.
   * `isElsewhere`: whether another provider has the card.
   */
  async checkCard(
    cards: readonly { id: string | number }[],
    isElsewhere: (card: string | number) => Promise<boolean>,
  ): Promise<void> {
    const { settings } = this.state
    if (!settings?.active || !settings.token) return
    if (cards.some(({ id }) => idFilterComparator(id, settings.token))) return
    if ((await isElsewhere(settings.token)) || this.state.settings !== settings) return
    this.state.settings = { ...settings, active: false, token: '' }
    void this.send(this.state.settings, 'on load cancel')
  }

  /** Lets settings be changed until the window closes. */
  open(window: Lifetime): void {
    this.window = window
    window.onEnd(() => this.leave())
  }

  /** Switches automatic top-ups on, once the customer agrees, or off. `card`: the one that shows, and pays. */
  async switchTo(active: boolean, card: string): Promise<void> {
    if (active && !(await this.askConsent())) return
    this.change({ active, token: card })
  }

  change(part: Partial<CreditRenewal>): void {
    const { settings } = this.state
    if (!settings || !this.window || this.window.ended) return
    this.state.settings = { ...settings, ...part }
    this.stop()
    if (!this.isSavedByButton) this.stop = this.window.after(PAUSE, () => void this.save())
  }

  /** Saves what somebody has changed, and nothing else. */
  async save(): Promise<void> {
    this.stop()
    const { settings } = this.state
    if (settings && settings !== this.sent) await this.send(settings)
  }

  /** Drops changes that weren't saved, except for switching off: that is sent now, so that nobody is charged. */
  private leave(): void {
    const { sent } = this
    const isOff = sent?.active && !this.state.settings?.active
    this.state.settings = sent
    if (isOff) void this.send((this.state.settings = { ...sent, active: false }))
  }

  /** Sends settings one after the other, so that the latest count. */
  private send(settings: CreditRenewal, why: Saving = 'Save'): Promise<void> {
    this.sent = settings
    this.turn = this.turn.then(() => this.deliver(settings, why))
    return this.turn
  }

  private async deliver(settings: CreditRenewal, why: Saving): Promise<void> {
    const { actions, credit, notices, texts } = this.use
    const { active, amount, threshold } = settings
    const action = `${why} auto top-up settings`
    actions.record(`${action} attempt`, { data: { active, amount, threshold } })
    try {
      await credit.updateCreditRenewal(settings, why === 'Save' ? this.profile.keeper : 'customer')
      this.confirmed = settings
      actions.record(`${action} success`)
      if (why === 'Save') notices.toast(texts.t('CHANGES_HAVE_BEEN_SAVED'))
    } catch (reason) {
      if (reason instanceof AccountChanged) return
      actions.record(`${action} error`, {}, true)
      if (why === 'Save') notices.toast(texts.t('THERE_WAS_AN_ERROR_SAVING_YOUR_CHANGES'))
      if (this.sent !== settings) return
      this.sent = this.confirmed
      if (!this.window || this.window.ended) this.state.settings = this.confirmed
    }
  }

  private async askConsent(): Promise<boolean> {
    const { actions, platform, texts } = this.use
    const isAgreed = await platform.dialogs.alert({
      title: texts.t('AUTO_TOP_UP'),
      message: texts.t('AUTO_TOP_UP_CONSENT_MESSAGE'),
      buttons: [
        { text: texts.t('CANCEL'), answer: false, role: 'cancel' },
        { text: texts.t('AGREE'), answer: true },
      ],
    })
    if (isAgreed) actions.record('Auto top-up consent agreed')
    return isAgreed === true
  }
}
