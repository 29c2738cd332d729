import { reactive } from 'vue'
import { deepClone, renew } from '../foundation/values/copy'
import type { Services } from '../foundation/services'
import {
  customerHasMatchingCustomerGroup,
  customerReader,
  normaliseCustomer,
  type Customer,
} from './customer'
import type { CustomerUser } from './records'

/** Changes by the profile screen. Some choices have other names there than in the record. */
export interface CustomerChanges extends Partial<Customer> {
  language?: string
  countryId?: number
  buildingId?: number
  emailReceipts?: boolean
  marketingOptInMethodId?: number
}

/** Proves that a new e-mail address is the customer's. */
export interface EmailVerification {
  mfaToken?: string
  verificationCode: string
}

export const buildingMismatch = 'building mismatch'

const recordPath = '/customer/retrieve'

/** Answers of the backend that depend on the customer's site, though their address doesn't name it. */
const siteAnswers = [
  '/building/list',
  '/store/listV2',
  '/building/menuItemPromotions',
  '/building/firstOrderDiscountMenuItems',
  '/building/listRelevantTesselAccounts',
]

const nobody = (): CustomerUser => ({ userId: 0, username: '' })

/** The signed-in customer: the one record that all screens read, and the account behind it. */
export class CustomerService {
  readonly state = reactive({ customer: null as Customer | null, user: nobody() })
  /** Rises with each change of the record that is made here. */
  private version = 0
  /** The last write of the stored copy, which may still be under way. */
  private stored: Promise<unknown> = Promise.resolve()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.clear())
  }

  /** The customer's record. Null: nobody is signed in, or it hasn't come yet. */
  load(): Customer | null {
    return this.state.customer
  }

  clear(): void {
    Object.assign(this.state, { customer: null, user: nobody() })
    this.use.errorReports.identify('')
  }

  /**
   * Reads the record again. If the customer has checked in to another site on another device, the loading screen
   * starts. `fresh`: only the backend's answer counts, not the phone's stored copy.
   */
  async retrieve(fresh = false): Promise<Customer | null> {
    const { version } = this
    await this.stored
    const reply = await this.use.accountBackend.cached(recordPath, customerReader, { fresh })
    // This answer may still tell of what was before a change, such as a check-in or an allergy.
    if (version !== this.version) {
      // The phone has stored it, and would give it back if nobody answers now.
      void this.store()
      return this.retrieve(fresh)
    }
    const before = this.state.customer
    const customer = this.keep(reply)
    const moved = customer?.building && customer.id === before?.id && customer.building !== before?.building
    if (!moved) return customer
    this.leaveSite()
    void this.use.navigation.go('app.loading', {}, { reload: true })
    if (!before?.building) return customer
    const { notices, texts } = this.use
    void notices.alert(
      texts.t('YOU_ARE_CHECKED_IN_TO_ANOTHER_SITE_YOU_WILL_BE_REDIRECTED_SHORTLY'),
      texts.t('DIFFERENT_SITE_DETECTED'),
    )
    return Promise.reject(buildingMismatch)
  }

  getUser(): CustomerUser {
    return this.state.user
  }

  setUser(userId: number, username: string): void {
    if (userId && username) this.state.user = { userId, username }
  }

  /** Notes a check-in. The new site may offer to link a campus card again. */
  setBuilding(buildingId: number): void {
    // This comes first: a start that reads the new site from the record must not find the old site's outlets stored.
    if (this.state.customer?.building !== buildingId) this.leaveSite()
    void this.change({ building: buildingId })
    void this.use.storage.setCustomData('customerDeclinedToLinkTessel', false)
  }

  /** Changes the record in the app and its stored copy. The backend isn't told. */
  async change(fields: Partial<Customer>): Promise<void> {
    this.version += 1
    const { customer } = this.state
    if (!customer) return
    Object.assign(customer, fields)
    await this.store()
  }

  customerHasMatchingCustomerGroup(groupIds?: readonly number[] | null): boolean {
    return customerHasMatchingCustomerGroup(this.state.customer, groupIds)
  }

  /** Saves changes. A new e-mail address needs the code that `sendUpdateVerificationEmail` has sent to it. */
  async edit(changes: CustomerChanges, verification?: EmailVerification): Promise<Customer | null> {
    const { accountBackend } = this.use
    const { verificationCode, mfaToken = '' } = verification ?? {}
    const body = deepClone(changes)
    const reply = verificationCode
      ? await accountBackend.post('/customer/editWithVerification', { ...body, verificationCode, mfaToken })
      : await accountBackend.post('/customer/edit', body)
    this.version += 1
    const customer = this.keep(reply)
    void this.store()
    if (verificationCode && changes.email) this.state.user.username = changes.email
    return customer
  }

  /** Sends a one-time code, which the sign-up screen has made, to the address of a new account. */
  async sendVerificationEmail(email: string, verificationCode: string): Promise<Customer | null> {
    const body = { email, verificationCode }
    return this.keep(await this.use.accountBackend.post('/customer/sendVerificationEmail', body))
  }

  /** Screens show the change at once. If the backend refuses it, they do so until the record is read again. */
  updateSecondaryAttribute(attributes: Partial<Customer>): Promise<unknown> {
    void this.change(attributes)
    return this.use.accountBackend.post('/customer/updateSecondaryAttribute', { ...attributes })
  }

  updateShowCalories(showCalories: boolean): Promise<unknown> {
    void this.change({ showCalories })
    return this.use.accountBackend.post('/customer/updateShowCalories', { showCalories })
  }

  /** Stores the record on the phone, from which the next start reads it first, with or without a network. */
  private async store(): Promise<void> {
    const { customer } = this.state
    if (!customer) return
    const { accountBackend, storage } = this.use
    const key = `cache-${accountBackend.address(recordPath)}`
    this.stored = storage.setCustomData(key, JSON.stringify(customer))
    await this.stored
  }

  private leaveSite(): void {
    const { accountBackend, events } = this.use
    for (const path of siteAnswers) accountBackend.forget(path)
    events.emit('siteLeft')
  }

  /** Takes the record from an answer. An answer without one leaves the known record. */
  private keep(reply: unknown): Customer | null {
    const known = customerReader.read(reply)
    if (known) {
      const { customer } = this.state
      const hasLostAllergies = !known.allergies && customer?.id === known.id && customer.allergies.length > 0
      // If an answer leaves out the allergies, the known ones stay, and so do their warnings.
      if (hasLostAllergies) known.allergies = customer.allergies
      this.state.customer = renew(this.state.customer, normaliseCustomer(known))
      this.use.errorReports.identify(this.state.customer.email)
      if (hasLostAllergies) void this.store()
    }
    return this.state.customer
  }
}
