import { reactive } from 'vue'
import { euroPositioning } from '../foundation/values/money'
import type { Services } from '../foundation/services'
import { languages } from '../foundation/settings/display'
import { whenIdle } from '../foundation/whenIdle'

interface OfferedLanguage {
  /** The language's code, such as `en`. */
  value: string
  text: string
}

/**
 * The language of the app: the phone's before the sign-in, and that of the customer's record after it. Services
 * translate their records by `texts.state`, so they aren't told of a change.
 */
export class LanguageService {
  readonly state = reactive<{ languages: readonly OfferedLanguage[] }>({ languages })
  /** The active language; null until one was chosen in this run. */
  private current: string | null = null
  /** The language that the phone, or the person before the sign-in, has chosen. */
  private ofPhone: string | null = null
  /** True once people were asked for their language, which happens only once, whatever screens call `followDevice`. */
  private asked = false

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => void this.leaveCustomer())
  }

  /** Resolves with the active language once its texts are there. Without them, the one before stays. */
  async setPreferredLanguage(code: string): Promise<string> {
    const { currency, texts } = this.use
    const language = await texts.changeLanguage(code)
    this.current = language
    // Finding where the currency sign stands takes long, and only fields for amounts need it.
    whenIdle(() => currency.setCurrencyPositioning('eur', euroPositioning(language)))
    return language
  }

  /** Brings the customer's saved language into use. Null when none is saved and none was chosen in this run. */
  async getPreferredLanguage(): Promise<string | null> {
    const saved = this.use.customer.load()?.preferredLanguage
    return saved && saved !== this.current ? this.setPreferredLanguage(saved) : this.current
  }

  async savePreferredLanguage(code: string): Promise<string | undefined> {
    await this.setPreferredLanguage(code)
    const customer = await this.use.customer.edit({ language: code })
    return customer?.preferredLanguage
  }

  /** Returns to the saved language after others were tried out. If there is none, it saves the present one. */
  async settleLanguage(): Promise<void> {
    if (this.use.customer.load()?.preferredLanguage) await this.getPreferredLanguage()
    else await this.savePreferredLanguage(this.current ?? this.ofDevice() ?? 'en')
  }

  /** Replaces the built-in list of languages by the partner's own. */
  async fetchLanguages(): Promise<void> {
    const offered = await this.use.partner.languageInformation()
    this.state.languages = offered.map(({ code, name }) => ({ value: code, text: name }))
  }

  /**
   * Takes the phone's language before the sign-in. If the app lacks it, people see English and are asked. `asks`: false
   * where they may be on their way in already.
   */
  async followDevice(asks = true): Promise<void> {
    if (this.asked) return
    const device = this.ofDevice()
    this.asked = !device && asks
    this.ofPhone = await this.setPreferredLanguage(device ?? 'en')
    if (device || !asks) return
    const chosen = await this.use.platform.dialogs.alert({
      title: 'Language',
      message:
        '言語が選択されていません。 日本語か英語を選択してください。\n\nYou do not have a language selected. Please select Japanese or English.',
      buttons: [
        { text: 'English', answer: 'en' },
        { text: '日本語', answer: 'ja' },
      ],
    })
    if (chosen === 'ja') this.ofPhone = await this.setPreferredLanguage(chosen)
  }

  /** The phone's language; null when the app isn't written in it. */
  private ofDevice(): string | null {
    const device = this.use.platform.device.language().slice(0, 2)
    return this.state.languages.some(({ value }) => value === device) ? device : null
  }

  /** Returns to the phone's language, since the next person may not read that of the last one. */
  private async leaveCustomer(): Promise<void> {
    if (this.current === this.ofPhone) return
    await this.setPreferredLanguage(this.ofPhone ?? 'en')
    this.current = this.ofPhone
  }
}
