import { shallowReactive, watch } from 'vue'
import type { Store } from '../../catalogue/records/store'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import { handleInput } from '../../foundation/http/handleInput'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { uniqueArray } from '../../foundation/values/lists'
import { validateGenericPhone } from '../../foundation/values/validation'
import type { OrderDraft } from '../../ordering/request/orderDraft'
import { needsPhone } from '../../ordering/request/orderKind'
import type { PhoneCountry } from '../../payment/billing/billingCountries'

interface PhoneScreen {
  readonly store: Store
  /** Reactive. */
  readonly order: Pick<OrderDraft, 'style'>
}

/** Milliseconds from the last key until the number is saved. */
const PAUSE = 2_000

/** The number under which a store or a courier reaches the customer. It is saved with the account. */
export class PhoneCtrl {
  readonly state
  private timer: ReturnType<typeof setTimeout> | undefined
  private saving: Promise<void> = Promise.resolve()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: PhoneScreen,
  ) {
    const { store } = screen
    const { callingCode, phone, phoneCountryCodeId } = use.customer.load() ?? {}
    this.state = shallowReactive({
      phone: phone ?? '',
      // Some records write the code with a plus.
      callingCode: (callingCode || store.callingCode || '').replace(/\D/g, ''),
      countryId: Number(phoneCountryCodeId || store.countryId || 0),
      countries: [] as readonly PhoneCountry[],
    })
    // Only orders that need a number need the list of countries.
    const load = () => void this.loadCountries().catch((error) => this.isKnown || this.tellFailure(error))
    life.onEnd(
      watch(
        () => this.isNeeded,
        (needed) => needed && load(),
        { immediate: true },
      ),
    )
  }

  get isNeeded(): boolean {
    return needsPhone(this.screen.store, this.screen.order)
  }

  /** Whether those who may have to call the customer have a number. */
  get isKnown(): boolean {
    const { phone } = this.state
    const known = this.use.customer.load()?.phone
    return !this.isNeeded || (phone === known && validateGenericPhone(phone))
  }

  get country(): PhoneCountry | null {
    const { callingCode, countries, countryId } = this.state
    const sameCode = countries.filter(({ phoneCountryCode }) => phoneCountryCode === callingCode)
    return sameCode.find(({ id }) => id === countryId) ?? sameCode[0] ?? null
  }

  type(text: string): void {
    this.state.phone = text.replace(/\s/g, '')
    this.saveSoon()
  }

  async chooseCountry(): Promise<void> {
    try {
      await this.loadCountries()
    } catch (error) {
      this.tellFailure(error)
      return
    }
    const question = {
      title: this.use.texts.t('COUNTRY'),
      choices: this.state.countries.map(({ flag, id, name, phoneCountryCode }) => ({
        id: String(id),
        name: `${flag} ${name} +${phoneCountryCode}`,
      })),
      chosen: [String(this.country?.id)],
    }
    const id = await chooseOne(this.use, this.life, question)
    const country = this.state.countries.find((one) => String(one.id) === id)
    if (!country) return
    this.take(country)
    this.saveSoon()
  }

  /** Saves the number at once for those who order right after they have typed it, and tells whether it is known. */
  async settle(): Promise<boolean> {
    if (this.timer) this.save()
    await this.saving
    return this.isKnown
  }

  /** Saves the number after a pause, even if the screen has closed by then, but never for another customer. */
  private saveSoon(): void {
    clearTimeout(this.timer)
    const isSameCustomer = this.use.session.watch()
    this.timer = setTimeout(() => isSameCustomer() && this.save(), PAUSE)
  }

  private save(): void {
    clearTimeout(this.timer)
    this.timer = undefined
    const { notices, texts } = this.use
    const changes = { phone: handleInput(this.state.phone), callingCode: this.state.callingCode }
    if (validateGenericPhone(changes.phone)) this.saving = this.saving.then(() => this.send(changes))
    else notices.toast(texts.t('PLEASE_ENTER_A_VALID_PHONE_NUMBER'))
  }

  private async send(changes: { phone: string; callingCode: string }): Promise<void> {
    const { actions, customer, notices, texts } = this.use
    try {
      await customer.edit(changes)
      actions.record('save customer changes', { page: 'Checkout', changes })
    } catch (refusal) {
      if (refusal instanceof AccountChanged) return
      notices.toast(texts.t('THERE_WAS_AN_ERROR_SAVING_YOUR_PHONE_NUMBER'))
    }
  }

  private async loadCountries(): Promise<void> {
    if (this.state.countries.length) return
    const { phoneCountryCodeList } = await this.use.freedompay.retrieveCountryInformation()
    const countries = uniqueArray(phoneCountryCodeList, 'id')
    this.state.countries = countries
    const { countryId } = this.state
    const own = this.screen.store.country || 'US'
    const usual = countries.find(({ id }) => id === countryId) ?? countries.find(({ code }) => code === own)
    if (usual && !this.country) this.take(usual)
  }

  private take({ id, phoneCountryCode }: PhoneCountry): void {
    Object.assign(this.state, { countryId: id, callingCode: phoneCountryCode })
  }

  private tellFailure(error: unknown): void {
    if (!this.life.ended) this.use.notices.tellFailure('COUNTRY_INFORMATION_NOT_FOUND', error)
  }
}
