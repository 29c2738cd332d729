import type { PriceSession } from '../../ordering/prices/priceSession'
import type { TendersCtrl } from '../../ordering/tenders/TendersCtrl'
import type { PayingHost } from '../payingHost'

/** Something that people have to do before they can pay. It stands where they would pay. */
export interface NextStep {
  text: string
  run(): unknown
}

/** A screen with a foot in which its order is paid. */
export interface FootHost extends PayingHost {
  readonly prices: PriceSession
  readonly tenders: TendersCtrl
  readonly step: NextStep | null
}
