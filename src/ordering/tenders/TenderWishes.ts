import type { Allowance } from '../../customer/allowance'
import type { Services } from '../../foundation/services'
import { tickAllowance } from './allowanceChoices'
import { openForOthers } from './bill'
import { changeUnits, tickCampusCard } from './campusCardChoices'
import type { TenderChoices } from './tenderChoices'
import type { TendersCtrl } from './TendersCtrl'
import type { BadgePayWallet, TesselWallet } from './purses'

/** Who is to pay, as people say it themselves. It stays with their basket. */
export class TenderWishes {
  constructor(
    private readonly use: Services,
    private readonly tenders: Pick<
      TendersCtrl,
      'bill' | 'choices' | 'choose' | 'logAllowances' | 'split' | 'state'
    >,
  ) {}

  useAllowance(allowance: Allowance, isWanted: boolean): void {
    const { choices, state } = this.tenders
    this.wish({ allowances: tickAllowance(choices.allowances, state.means.allowances, allowance, isWanted) })
    this.tenders.logAllowances(true)
  }

  useCampusCard(purse: TesselWallet, isWanted: boolean): void {
    const { choices, state } = this.tenders
    this.wish(tickCampusCard(choices, state.means.campusCards, purse, isWanted))
  }

  changeUnits(purse: TesselWallet, step: 1 | -1): void {
    const { bill, choices, state } = this.tenders
    this.wish(changeUnits(choices, state.means.campusCards, purse, step, openForOthers(bill)))
  }

  /** Has a badge pay. `amount`: null for as much as possible. */
  useBadge({ storePaymentTenderId: id }: BadgePayWallet, amount: number | null): void {
    const { [id]: _before, ...others } = this.tenders.choices.badgePay
    this.wish({ badgePay: amount === null ? others : { ...others, [id]: Math.max(amount, 0) } })
  }

  /** Credit that pays all it can also pays what is added to the basket later. */
  useCredit(amount: number | null): void {
    const isAll = amount === null || (amount > 0 && amount >= this.tenders.split.credit.max)
    this.wish({ credit: isAll ? Number.MAX_SAFE_INTEGER : Math.max(amount, 0) })
  }

  wish(choices: Partial<TenderChoices>): void {
    const { cart } = this.use
    this.tenders.choose(choices)
    cart.wish({ tenders: { ...cart.state.wishes.tenders, ...choices } })
  }
}
