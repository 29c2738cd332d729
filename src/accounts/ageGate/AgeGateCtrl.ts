/*
 * Holds the answers of one visit to the age question and turns what happens into events for
 * `afterAgeEvent`, which works out the next step. An answer of 16 or older verifies at once.
 * Otherwise the guardian's e-mail address must be submitted first, which brings the token, and
 * then the code, which is checked together with that token. Screens ask `passes` before going on,
 * and where the site doesn't ask for the age, it lets everybody through whatever the state.
 */
import { reactive } from 'vue'
import { messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { TextKey } from '../../foundation/texts/keys'
import type { Services } from '../../foundation/services'
import { validateEmail } from '../../foundation/values/validation'
import { afterAgeEvent, ageRefusal, noAgeConsent, type AgeEvent } from './ageConsent'

/** Leads through the age question and the guardian's code. Each visit of a screen that asks has its own. */
export class AgeGateCtrl {
  /**
   * `noAgeConsent` is a shared constant. It stays unchanged because each event replaces the whole
   * `ageConsent` object instead of writing into it.
   */
  readonly state = reactive({
    ageConsent: noAgeConsent,
    guardianEmail: '',
    accountTotp: '',
  })
  readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    /** Whether the site asks for the age at all. */
    private readonly requiresAgeConsent: () => boolean,
  ) {}

  /** Time of the consent; null where the site doesn't want it kept with the account. */
  get acceptedTime(): number | null {
    return this.requiresAgeConsent() ? this.state.ageConsent.acceptedTime : null
  }

  get refusal(): TextKey | null {
    return this.requiresAgeConsent() ? ageRefusal(this.state.ageConsent) : null
  }

  /** Whether the person may go on. A toast says why not. */
  passes(): boolean {
    if (this.refusal) this.use.notices.toast(this.use.texts.t(this.refusal))
    return !this.refusal
  }

  changeAgeConsent(over16: boolean): void {
    // The time is taken here and handed over, so `afterAgeEvent` depends on nothing but its
    // arguments.
    this.happened({ type: 'answered', over16, now: Date.now() })
  }

  async submitGuardianEmail(): Promise<void> {
    const { notices, register, texts } = this.use
    const email = this.guardianEmail
    if (!validateEmail(email)) {
      notices.toast(texts.t('PLEASE_ENTER_A_VALID_EMAIL_ADDRESS'))
      return
    }
    await this.ask('ERROR_WHILE_GENERATING_OTP', async () => {
      const reply = await register.initiateMinorLoginProcess(email)
      // A reply that reports no success is thrown, so that `ask` treats it like a failed request
      // and the step stays at the guardian's e-mail address.
      if (!reply?.success || !reply.secretToken) throw reply
      return { type: 'codeSent', secretToken: reply.secretToken }
    })
  }

  async submitTotp(): Promise<void> {
    const code = this.state.accountTotp.trim()
    // Stops empty input and anything but digits before a request is made, since the code is sent
    // as a number.
    if (!/^\d+$/.test(code)) {
      this.use.notices.toast(this.use.texts.t('ENTER_VALID_OTP'))
      return
    }
    await this.ask('ERROR_WHILE_VALIDATING_OTP', async () => {
      const { secretToken } = this.state.ageConsent
      const reply = await this.use.register.authenticateMinor(this.guardianEmail, secretToken, Number(code))
      if (!reply?.isVerified) throw reply
      return { type: 'codeAccepted' }
    })
  }

  private get guardianEmail(): string {
    return this.state.guardianEmail.trim()
  }

  private happened(event: AgeEvent): void {
    this.state.ageConsent = afterAgeEvent(this.state.ageConsent, event)
  }

  /**
   * Applies the event only after the request has succeeded. A failure leaves the step and the
   * token as they were, so the person can try again.
   */
  private ask(problem: TextKey, question: () => Promise<AgeEvent>): Promise<void> {
    return this.busy.run(async () => {
      try {
        this.happened(await question())
      } catch (refusal) {
        // The message found in the refusal comes first, and `problem` is the fallback. Once the
        // screen has ended, no toast appears.
        if (!this.life.ended) this.use.notices.toast(messageOf(refusal) ?? this.use.texts.t(problem))
      }
    })
  }
}
