import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { CartPrices } from '../../ordering/prices/CartPrices'
import type { Trade } from '../../orders/records/trade'
import type { OrderDraft } from '../../ordering/request/orderDraft'
import type { TendersCtrl } from '../../ordering/tenders/TendersCtrl'
import type { OrderPayer } from '../orderPayer'

/** A step that people have to take before they can pay. It stands where they would pay. */
export interface NextStep {
  text: string
  run(): unknown
}

/** A screen's own facts, by which its order can be paid. */
export interface OrderScreen extends Pick<OrderPayer, 'kind' | 'blocked' | 'reprice'> {
  readonly life: Lifetime
  readonly store: Store
  readonly order: OrderDraft
  readonly prices: Pick<CartPrices, 'byVoucher' | 'cart' | 'isOld' | 'isOwn' | 'price' | 'state' | 'total'>
  readonly tenders: TendersCtrl
  readonly step: NextStep | null
  /** True: wanted as soon as possible, whenever that is. */
  readonly isAsap: boolean
  /** Code that was last looked up at a till, for what people hold already. Missing: the kitchen prepares the order. */
  readonly tillCode?: string
  /** Takes out of the basket what the kitchen no longer has, and says so. Missing: people take it off a shelf. */
  dropSoldOut?(): boolean
  /** Runs the checks. False: one has refused, and has said why. */
  mayOrder(): Promise<boolean>
  /** Leads on to the order. */
  showOrder(placed: PlacedOrder): void
}

/**
 * The order itself; null when nobody can tell which one it is. `waiting`: it is placed once there is a network.
 * `changed`: it was saved before.
 */
export type PlacedOrder = Trade | 'waiting' | 'changed' | null
