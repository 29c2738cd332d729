import { reactive } from 'vue'
import { AccountChanged } from '../../../foundation/http/AccountChanged'
import { handleInput } from '../../../foundation/http/handleInput'
import { Busy } from '../../../foundation/screens/Busy'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { validateEmail } from '../../../foundation/values/validation'
import { orLinkedAnyway } from '../linkAccount'

interface AddressProof {
  /** Goes on to other means of proof, since the card is known under the customer's own address. */
  goOn(): void
  /** Leaves: the card was known under another address, and is the customer's by now. */
  leave(): void
}

/** Seconds until another code may be sent. */
const COOLDOWN = 30
const READING_TIME = 5_000

/**
 * The e-mail address under which the issuer knows the card. A code that is sent there proves that it is the customer's.
 */
export class CardAddress {
  readonly state = reactive({ email: '', passcode: '', isSent: false, cooldown: 0 })
  readonly busy = new Busy<'send' | 'confirm'>()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly proof: AddressProof,
  ) {
    this.state.email = this.ownAddress
    life.every(1_000, () => (this.state.cooldown = Math.max(0, this.state.cooldown - 1)))
  }

  async next(): Promise<void> {
    if (this.state.isSent) await this.confirmVerificationCode()
    else await this.confirmEmail()
  }

  async sendAltEmailVerification(): Promise<void> {
    await this.busy.run(async () => {
      const { campusCard, notices } = this.use
      try {
        await campusCard.sendAltVerificationEmail(this.state.email)
      } catch (refusal) {
        notices.tellFailure('AN_UNKNOWN_ERROR_OCCURRED', refusal)
      }
      // The code may be on its way although the reply is lost.
      Object.assign(this.state, { isSent: true, cooldown: COOLDOWN })
    }, 'send')
  }

  private get ownAddress(): string {
    return this.use.customer.load()?.email ?? ''
  }

  private async confirmEmail(): Promise<void> {
    const { notices } = this.use
    const email = handleInput(this.state.email).trim()
    this.state.email = email
    if (!email) void notices.tellProblem('LOGIN_UNSUCCESSFUL', 'PLEASE_ENTER_YOUR_EMAIL')
    else if (!validateEmail(email))
      void notices.tellProblem('INVALID_EMAIL', 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS')
    else if (email === this.ownAddress) this.proof.goOn()
    else await this.sendAltEmailVerification()
  }

  private async confirmVerificationCode(): Promise<void> {
    const { campusCard, notices } = this.use
    const { email } = this.state
    const code = handleInput(this.state.passcode).trim()
    this.state.passcode = code
    if (!code) {
      const problem = 'PLEASE_ENTER_THE_VERIFICATION_CODE_SENT_TO_YOUR_EMAIL'
      void notices.tellProblem('LOGIN_UNSUCCESSFUL', problem)
      return
    }
    await this.busy.run(async () => {
      try {
        const reply = await orLinkedAnyway(this.use, campusCard.verifyAltEmail(email, code))
        if (!reply?.success) throw reply
        void notices.tellProblem('SUCCESS', 'TESSEL_REAL_ID_MIGRATED')
        await this.life.pause(READING_TIME)
        this.proof.leave()
      } catch (refusal) {
        if (!(refusal instanceof AccountChanged)) notices.tellFailure('ERROR', refusal)
      }
    }, 'confirm')
  }
}
