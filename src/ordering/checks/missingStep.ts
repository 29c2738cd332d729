import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { PlaceCtrl } from '../places/PlaceCtrl'
import type { TimeCtrl } from '../times/TimeCtrl'

/** What is asked for last, in this order. */
const others = {
  phone: 'FILL_IN_PHONE_NUMBER',
  references: 'FILL_IN_ORDER_REFERENCES',
  guest: 'CUSTOMER_INFORMATION',
  method: 'SELECT_PAYMENT_METHOD',
} as const satisfies Record<string, TextKey>

type Other = keyof typeof others

/** What is known so far of an order that is put together. */
interface OrderSoFar {
  readonly place: PlaceCtrl
  readonly time: Pick<TimeCtrl, 'choice' | 'obstacle' | 'text'>
  readonly isOverLimit: boolean
  /** What else the screen knows to be missing. */
  readonly lacks: Partial<Readonly<Record<Other, boolean>>>
}

interface MissingStep {
  what: 'address' | 'point' | 'table' | 'time' | Other
  /** Words that ask for what is missing. */
  text: string
}

/** What somebody has to choose before an order can be paid; null: nothing, or nobody can tell yet. */
export function missingStep(use: Pick<Services, 'texts'>, order: OrderSoFar): MissingStep | null {
  const { lacks, place, time } = order
  const { address, lockers, missing, point } = place
  const step = (what: MissingStep['what'], text: TextKey) => ({ what, text: use.texts.t(text) })
  if (!place.state.isOpen) return null
  if (missing === 'point') return { what: missing, text: point.text }
  if (missing === 'table') return step(missing, 'CHOOSE_TABLE')
  if (missing === 'address')
    return step(missing, address.state.saved.length ? 'CHOOSE_DELIVERY' : 'ADD_NEW_ADDRESS')
  if (lockers.state.isFull && point.canChange)
    return step('point', 'PLEASE_CHOOSE_A_DIFFERENT_COLLECTION_POINT')
  if (!time.text || time.obstacle || order.isOverLimit)
    return time.obstacle === 'asking' || time.choice === 'none' ? null : step('time', 'CHANGE_TIME')
  const other = (Object.keys(others) as Other[]).find((one) => lacks[one])
  return other ? step(other, others[other]) : null
}
