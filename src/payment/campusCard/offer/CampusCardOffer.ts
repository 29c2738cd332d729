import { shallowReactive } from 'vue'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { CampusCardLink } from '../CampusCardLink'
import { campusCardName } from '../issuers'
import { proveAccount, type AccountProof } from '../proof/AccountProof'
import { CardAddress } from '../proof/CardAddress'
import { PayrollProgramme } from './PayrollProgramme'

/** Milliseconds until the issuer's page covers the window. */
const UNTIL_COVERED = 2_000

/** Key that says whether people have declined to pay through the payroll. A check-in at a site forgets it. */
export const DECLINED = 'customerDeclinedToLinkTessel'

/** The window in which a site offers to link its campus card, or to pay through the payroll. */
export class CampusCardOffer {
  readonly state = shallowReactive<{ step: 'offer' | 'address' | 'account'; proof: AccountProof | null }>({
    step: 'offer',
    proof: null,
  })
  readonly address: CardAddress
  readonly link: CampusCardLink
  /** Closes the window. */
  close = () => {}

  constructor(
    private readonly use: Services,
    screen: Lifetime,
    /** Ends with the window. */
    private readonly life: Lifetime,
    readonly payroll: PayrollProgramme | null,
    /** True: the window opened by itself, so people may decline for good. */
    private readonly opensItself: boolean,
  ) {
    const leave = () => this.close()
    this.address = new CardAddress(use, life, { goOn: () => this.prove(), leave })
    this.link = new CampusCardLink(use, life, {
      prove: () => (this.state.step = 'address'),
      leave: () => life.after(UNTIL_COVERED, leave),
      pageLife: screen,
    })
  }

  get name(): string {
    return campusCardName(this.use)
  }

  async accept(): Promise<void> {
    if (!this.payroll) await this.link.add()
    else if (await this.payroll.register()) this.close()
  }

  /** Asks people who close the window by themselves whether they are sure. False: they stay. */
  async mayLeave(): Promise<boolean> {
    const { actions, notices, storage, texts } = this.use
    const modal = { modal: 'link tessel' }
    if (this.opensItself && this.payroll) {
      const question = texts.t('ARE_YOU_SURE_YOU_DO_NOT_WANT_TO_LINK_YOUR__NAME_', { name: this.name })
      if (!(await notices.confirm(question, texts.title('WARNING')))) return false
      await storage.setCustomData(DECLINED, true).catch(() => {})
      actions.record('Customer declined to link their tessel account', modal)
    } else if (this.opensItself) actions.record('Customer closed link tessel account pop-up', modal)
    return true
  }

  private prove(): void {
    const { selectedIssuer } = this.use.tesselAccounts.state
    if (!selectedIssuer) return
    const proof = proveAccount(this.use, this.life, selectedIssuer, () => this.close())
    Object.assign(this.state, { proof, step: 'account' })
  }
}
