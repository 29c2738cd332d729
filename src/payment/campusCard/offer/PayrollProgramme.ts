import { reactive } from 'vue'
import { AccountChanged } from '../../../foundation/http/AccountChanged'
import { Busy } from '../../../foundation/screens/Busy'
import type { Services } from '../../../foundation/services'
import { orLinkedAnyway } from '../linkAccount'

type Agreement = 'acceptedAuthorise' | 'acceptedTerms'

const names = {
  acceptedAuthorise: 'toggled ORLA Authorization',
  acceptedTerms: 'toggled ORLA Terms and Conditions',
}

/** Lets employees pay through the payroll, once they have agreed to it. */
export class PayrollProgramme {
  readonly state = reactive({ acceptedAuthorise: false, acceptedTerms: false })
  readonly busy = new Busy()

  constructor(private readonly use: Services) {}

  agree(to: Agreement, accepted: boolean): void {
    this.state[to] = accepted
    this.use.actions.record(names[to], { accepted }, true)
  }

  /** Registers the employee. False: they aren't registered, and were told why. */
  async register(): Promise<boolean> {
    const { acceptedAuthorise, acceptedTerms } = this.state
    if (acceptedAuthorise && acceptedTerms) return (await this.busy.run(() => this.send())) ?? false
    const { notices, texts } = this.use
    const missing = acceptedAuthorise ? 'PLEASE_ACCEPT_TERMS_AND_CONDITIONS' : 'PLEASE_GIVE_AUTHORISATION'
    void notices.alert(texts.t(missing))
    return false
  }

  private async send(): Promise<boolean> {
    const { campusCard, customer, notices, texts } = this.use
    try {
      const reply = await orLinkedAnyway(this.use, campusCard.registerEmployee())
      if (!reply?.success) throw reply
      void notices.alert(texts.t('EMPLOYEE_REGISTRATION_SUCCESSFUL_ALERT'))
      customer.retrieve().catch(() => {})
      return true
    } catch (refusal) {
      if (!(refusal instanceof AccountChanged))
        void notices.alert(texts.t('EMPLOYEE_REGISTRATION_FAILED_ALERT'))
      return false
    }
  }
}
