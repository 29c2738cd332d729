import type { Services } from '../../foundation/services'

export interface NewCustomer {
  email: string
  /** Password as typed. */
  password: string
  firstName: string
  lastName: string
  marketingOptIn: boolean
  newsOptIn: boolean
  appleHealthOptIn: boolean
  promotionsOptIn: boolean
  countryId: number
  /** The guest account that the new one takes over; empty for none. */
  guestUsername: string
}

interface CreateCustomerReply {
  success?: boolean
  /** True: the person opens a link in an e-mail before the first sign-in. */
  activationEmailSent?: boolean
  /** Words for the person: a text key or a plain text. */
  message?: string
}

interface GuestReply {
  access_token?: string
  username?: string
}

/** Makes accounts, and asks the guardians of those who are under 16. */
export class RegisterService {
  constructor(private readonly use: Services) {}

  register(customer: NewCustomer): Promise<CreateCustomerReply | null> {
    const { partnerId } = this.use.build.settings
    return this.use.accountBackend.post('/customer/create', { partnerId, ...customer })
  }

  /** `username`: the guest account that this phone had before. */
  createGuestUser(username = ''): Promise<GuestReply | null> {
    return this.use.accountBackend.post('/customer/createGuestUser', { username })
  }

  /** Sends a code to the guardian. The token ties the next call to this one. */
  initiateMinorLoginProcess(
    email: string,
  ): Promise<{ success?: boolean; secretToken?: string; message?: string } | null> {
    return this.use.accountBackend.post('/mfa/initiateMinorVerification', { email })
  }

  authenticateMinor(
    email: string,
    secretToken: string,
    totp: number,
  ): Promise<{ isVerified?: boolean; message?: string } | null> {
    return this.use.accountBackend.post('/mfa/authenticateMinorLogin', { email, secretToken, totp })
  }
}
