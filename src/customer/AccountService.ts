import type { Services } from '../foundation/services'
import { aFlag, aNumber, aText, listOf, recordOf } from '../foundation/values/reader'
import { getDateString } from '../foundation/values/time'
import type { CustomerRoles, SuccessReply } from './records'

const rolesReader = recordOf<CustomerRoles>({ 'roles?': listOf(aText), 'storeId?': aNumber })

/** The account behind the customer's record: its password, its rights and its end. */
export class AccountService {
  constructor(private readonly use: Services) {}

  retrieveRoles = () => this.use.accountBackend.cached('/customer/retrieveUserRoles', rolesReader)
  /** Whether the customer works for the maker of the app. */
  isQuorvoEmployee = () =>
    this.use.accountBackend.cached(
      '/customer/isQuorvoEmployee',
      recordOf<{ isQuorvoEmployee: boolean }>({ isQuorvoEmployee: aFlag }),
    )
  hasDiscountPromotion = () => this.use.accountBackend.get<boolean>('/customer/hasDiscountPromotion')
  setPushToken = (pushToken: string) => this.use.accountBackend.post('/customer/pushToken', { pushToken })

  /** E-mails a code. The answer is the token that belongs to it. */
  sendUpdateVerificationEmail = (email: string) =>
    this.use.accountBackend.post<{ mfaToken?: string }>('/customer/sendUpdateVerificationEmail', { email })

  /** Changes the password. An `access_token` in the reply takes the place of the present one. */
  changePassword = (oldPassword: string, password: string, password2: string) =>
    this.use.accountBackend.post<{ access_token?: string }>('/customer/changePassword', {
      oldPassword,
      password,
      password2,
    })

  /** Saves when the customer said that they are old enough, in milliseconds since the epoch. */
  saveCustomerAgeConsentData(
    acceptanceTime: number,
    dateOfBirth?: Date | null,
    username?: string,
  ): Promise<unknown> {
    return this.use.accountBackend.post('/customer/saveCustomerAgeConsentData', {
      acceptanceTime,
      ...(dateOfBirth && { dob: dateOfBirth.getTime(), dateOfBirth: getDateString(dateOfBirth) }),
      ...(username && { username }),
    })
  }

  /** Deletes the account, and ends the session after that. A refusal leaves both as they are. */
  async deactivate(): Promise<SuccessReply | null> {
    const reply = await this.use.accountBackend.post<SuccessReply>('/customer/deactivateAccount')
    if (reply?.success) await this.use.session.endSession('accountDeleted')
    return reply
  }
}
