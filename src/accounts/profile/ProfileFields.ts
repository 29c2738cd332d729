import { reactive } from 'vue'
import { normaliseCustomer, type Customer } from '../../customer/customer'
import type { CustomerChanges } from '../../customer/CustomerService'
import { handleInput } from '../../foundation/http/handleInput'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { Uncovering } from '../../foundation/screens/Uncovering'
import type { Birthday } from './birthday'
import { looksLikeEmail, withoutSaved } from './profileChanges'

interface State {
  changes: CustomerChanges
  /** Names as typed. */
  firstName: string
  lastName: string
  email: string
  phone: string
  /** True: the typed address is invalid. */
  emailWarning: boolean
}

/** Id of the profile among the places where people agree to newsletters. */
const IN_THE_PROFILE = 4

/** The fields of the profile: the customer's record, and over it the changes that aren't saved yet. */
export class ProfileFields {
  readonly state: State
  readonly emailShown: Uncovering
  readonly phoneShown: Uncovering

  constructor(
    private readonly use: Services,
    life: Lifetime,
  ) {
    const { firstName, lastName, email, phone } = { phone: '', ...this.customer }
    this.state = reactive<State>({ changes: {}, firstName, lastName, email, phone, emailWarning: false })
    this.emailShown = new Uncovering(use, life)
    this.phoneShown = new Uncovering(use, life)
  }

  get customer(): Customer {
    return this.use.customer.load() ?? normaliseCustomer({})
  }

  get changesLength(): number {
    return Object.keys(this.state.changes).length
  }

  /** The record as it will be once everything is saved. */
  get shown(): Customer & CustomerChanges {
    return { ...this.customer, ...this.state.changes }
  }

  get emailReceipts(): boolean {
    return this.state.changes.emailReceipts ?? !this.customer.emailReceiptsOptOut
  }

  get birthday(): Birthday | null {
    const { birthdayDay: day, birthdayMonth: month } = this.shown
    return day && typeof month === 'number' ? { day, month } : null
  }

  typeName(field: 'firstName' | 'lastName', text: string): void {
    this.state[field] = text
    this.change({ [field]: handleInput(text).trim() })
  }

  typeEmail(text: string): void {
    this.state.email = text
    this.state.emailWarning = !looksLikeEmail(text)
    if (!this.state.emailWarning) this.change({ email: handleInput(text) })
  }

  typePhone(text: string): void {
    this.state.phone = text
    this.change({ phone: handleInput(text) })
  }

  /** Shows or hides the address. An invalid one stays in sight until it is corrected. */
  toggleEmail(): void {
    if (!this.emailShown.isShown || !this.state.emailWarning) this.emailShown.toggle()
  }

  /** Changes the site. Choosing the present one drops the change. */
  changeBuilding(buildingId: number): void {
    if (buildingId && buildingId !== this.customer.building) this.change({ buildingId })
    else this.takeBack('buildingId')
  }

  changeConsent(consent: 'newsOptIn' | 'promotionsOptIn', given: boolean): void {
    this.change({ [consent]: given, marketingOptInMethodId: IN_THE_PROFILE })
  }

  change(changes: CustomerChanges): void {
    Object.assign(this.state.changes, changes)
  }

  /** Drops changes, so that the record's own values show again. */
  takeBack(...fields: (keyof CustomerChanges)[]): void {
    for (const field of fields) delete this.state.changes[field]
  }

  saved(sent: CustomerChanges): void {
    this.state.changes = withoutSaved(this.state.changes, sent)
  }
}
