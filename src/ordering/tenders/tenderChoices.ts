import type { Store } from '../../catalogue/records/store'
import type { TesselWallet } from './purses'
import { openForOthers, settledBefore, type OpenBill } from './bill'
import { checkCampusCards, isUsable } from './campusCardChoices'
import { withoutPaid } from './earlierPayment'

/** How somebody wants to pay. What nobody has chosen pays as much as it can. */
export interface TenderChoices {
  /** Ticks by `allowanceId`. Those without one have never been offered. */
  readonly allowances: Readonly<Record<number, boolean>>
  /** The `databaseId` of each purse of the campus card that doesn't pay: it can't, or isn't wanted. */
  readonly idleCampusCards: readonly number[]
  /** Units that those purses spend which count in units. */
  readonly units: { readonly count: number; readonly isChosen: boolean }
  /** Amounts by `storePaymentTenderId`; 0: that badge isn't wanted. */
  readonly badgePay: Readonly<Record<number, number>>
  /** The amount that credit pays; null: nobody has said. */
  readonly credit: number | null
}

export const firstChoices = ({ paymentSetting }: Pick<Store, 'paymentSetting'>): TenderChoices => ({
  allowances: {},
  idleCampusCards: [],
  units: { count: 0, isChosen: false },
  badgePay: {},
  credit: (paymentSetting ?? 0) < 3 ? null : 0,
})

/** The choices after a new price. An amount that somebody has named stays, and pays as much of the price as it can. */
export function choicesAfterPrice(
  choices: TenderChoices,
  campusCards: readonly TesselWallet[],
  bill: OpenBill,
): TenderChoices {
  const { cart, store, time } = bill
  const unpaid = withoutPaid(cart, settledBefore(bill).amount)
  const terms = { cart: unpaid, tenders: store.linkedTesselTenders, time }
  // People with a campus card use their credit only when they say so.
  const hasCampusCard = campusCards.some((purse) => isUsable(purse, cart))
  return {
    ...choices,
    ...checkCampusCards(choices, campusCards, terms, openForOthers(bill)),
    credit: choices.credit ?? (hasCampusCard ? 0 : null),
  }
}
