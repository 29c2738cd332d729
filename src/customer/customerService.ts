import { reactive } from 'vue'
import { deepClone } from '../foundation/copy'
import type { Services } from '../foundation/services'
import { customerHasMatchingCustomerGroup, normaliseCustomer, type Customer } from './customer'
import type { CustomerUser } from './records'

type Uses = Pick<Services, 'accountBackend' | 'events' | 'navigation' | 'notices' | 'storage' | 'texts'>

/** What the profile screen changes. Some choices have other names there than in the record. */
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

const nobody = (): CustomerUser => ({ userId: 0, username: '' })

/** The signed-in customer: the one record that all screens read, and the account behind it. */
export class CustomerService {
  readonly state = reactive({ customer: null as Customer | null, user: nobody() })

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => this.clear())
  }

  /** Null while nobody is signed in, or nothing is known of who is. */
  load(): Customer | null {
    return this.state.customer
  }

  clear(): void {
    Object.assign(this.state, { customer: null, user: nobody() })
  }

  /** Starts the loading screen when the customer has been checked in to another site elsewhere. */
  async retrieve(): Promise<Customer | null> {
    const reply = await this.use.accountBackend.cached<Partial<Customer>>('/customer/retrieve')
    const before = this.state.customer
    const customer = this.keep(reply)
    const moved = customer?.building && customer.id === before?.id && customer.building !== before?.building
    if (!moved) return customer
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

  /** After a check-in. The new site may offer to link a campus card again. */
  setBuilding(buildingId: number): void {
    if (this.state.customer) this.state.customer.building = buildingId
    void this.use.storage.setCustomData('customerDeclinedToLinkTessel', false)
  }

  customerHasMatchingCustomerGroup(groupIds?: readonly number[] | null): boolean {
    return customerHasMatchingCustomerGroup(this.state.customer, groupIds)
  }

  /** A new e-mail address needs the code that `sendUpdateVerificationEmail` has sent to it. */
  async edit(changes: CustomerChanges, verification?: EmailVerification): Promise<Customer | null> {
    const body = deepClone(changes)
    if (!verification?.verificationCode)
      return this.keep(await this.use.accountBackend.post('/customer/edit', body))
    const { verificationCode, mfaToken = '' } = verification
    const customer = this.keep(
      await this.use.accountBackend.post('/customer/editWithVerification', {
        ...body,
        verificationCode,
        mfaToken,
      }),
    )
    if (changes.email) this.state.user.username = changes.email
    return customer
  }

  /** Changes what screens show at once; a refusal leaves it so until the record is read again. */
  updateSecondaryAttribute(attributes: Partial<Customer>): Promise<unknown> {
    Object.assign(this.state.customer ?? {}, attributes)
    return this.use.accountBackend.post('/customer/updateSecondaryAttribute', { ...attributes })
  }

  updateShowCalories(showCalories: boolean): Promise<unknown> {
    Object.assign(this.state.customer ?? {}, { showCalories })
    return this.use.accountBackend.post('/customer/updateShowCalories', { showCalories })
  }

  /** Without an answer, what is known stays. */
  private keep(reply: Partial<Customer> | null): Customer | null {
    if (reply) this.state.customer = normaliseCustomer(reply)
    return this.state.customer
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly customer: CustomerService
  }
}
