import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { Store } from '../../catalogue/records/store'

type Doors = Services['autonomousStores']

/** A shop without tills, as the lists of outlets show it. */
export type Shop = Pick<
  Store,
  'id' | 'name' | 'amazonJwo' | 'deligoTag' | 'aifiPreauthAmount' | 'jwoPreauthAmount' | 'deligoPreauthAmount'
> & { country: string | null; currency: string | null }

export interface EntryMeans {
  cardId: string | number
  tesselTenderId: number | null
  /** Id of what the card's bank has agreed to in a frame, where it was asked there. */
  transactionId: string | null
}

/** The money that the shop may take, held until people have left it. */
export interface Hold {
  id: number
  /** Id of what the bank has agreed to, where it was asked. */
  paymentIntentId: string | null
}

export interface HoldReply extends Partial<Hold> {
  requires_action?: boolean
  payment_intent_client_secret?: string
}

export interface EntryCode {
  text: string
  /** Id of the visit that the code begins, where the door tells of it. */
  sessionId?: string
}

/** Words of the window with the code. */
interface OperatorWords {
  heading: TextKey
  /** Lines above the code, and below it. */
  hint?: TextKey
  note?: TextKey
  /** True: people see the seconds go. */
  countsDown: boolean
  /** Pages that people may want to read: the policy of the door's operator, or the terms that they agree to. */
  reads?: 'operatorPolicy' | 'terms'
}

interface Operator extends OperatorWords {
  /** Amount to hold, in whole units of the shop's currency. */
  amount: (shop: Shop) => number
  hold: (doors: Doors, storeId: number, means: EntryMeans) => Promise<HoldReply | null>
  code: (doors: Doors, storeId: number, hold: Hold) => Promise<EntryCode | null>
  /** Milliseconds that a code is good for. */
  lasts: number
  /** True: the card's bank is asked in a frame first, where the payment provider has one for that. */
  paysInFrames?: true
}

/** Kind of every saved card, as the operator names it. */
const type = 'a_card'

const aifi: Operator = {
  amount: ({ aifiPreauthAmount }) => aifiPreauthAmount || 100,
  async hold(doors, storeId, { cardId, tesselTenderId }) {
    const reply = await doors.aifiPayment({ storeId, card: { id: cardId, type }, tesselTenderId })
    return reply && { ...reply, id: reply.aifiPaymentId, paymentIntentId: reply.payment_intent_id ?? null }
  },
  async code(doors, _storeId, { id, paymentIntentId }) {
    const reply = await doors.aifiEntry(paymentIntentId, type, id)
    return reply && { text: reply.code, sessionId: reply.sessionId }
  },
  heading: 'YOU_ARE_ABOUT_TO_ENTER_AN_AIFI_STORE',
  note: 'SCAN_THE_ABOVE_CODE_AT_THE_DOOR',
  lasts: 300_000,
  countsDown: false,
  reads: 'operatorPolicy',
}

const walkOut: Operator = {
  amount: ({ jwoPreauthAmount }) => jwoPreauthAmount || 100,
  async hold(doors, storeId, { cardId, tesselTenderId }) {
    const reply = await doors.jwoPayment({ storeId, card: { id: cardId }, tesselTenderId })
    return reply && { ...reply, id: reply.jwoPaymentId }
  },
  async code(doors, storeId, { id }) {
    const reply = await doors.jwoEntry(storeId, id)
    return reply && { text: reply.scanKeyCode, sessionId: reply.sessionId }
  },
  heading: 'YOU_ARE_ABOUT_TO_ENTER_A_JWO_STORE',
  note: 'SCAN_THE_ABOVE_CODE_AT_THE_DOOR',
  lasts: 30_000,
  countsDown: true,
  reads: 'terms',
}

const deligo: Operator = {
  amount: ({ deligoPreauthAmount }) => deligoPreauthAmount || 100,
  async hold(doors, storeId, means) {
    const reply = await doors.deligoPayment({ ...means, storeId, isToken: !means.transactionId })
    return reply && { ...reply, id: reply.deligoPaymentId }
  },
  async code(doors, storeId, { id }) {
    const reply = await doors.deligoEntry(storeId, id)
    return reply && { text: reply.qrCode }
  },
  heading: 'ENTRY_CODE',
  hint: 'PLEASE_SCAN_THE_BELOW_QR_CODE_AT_THE_KIOSK',
  lasts: 30_000,
  countsDown: true,
  paysInFrames: true,
}

export function operatorOf({ amazonJwo, deligoTag }: Pick<Shop, 'amazonJwo' | 'deligoTag'>): Operator {
  if (amazonJwo) return walkOut
  return deligoTag ? deligo : aifi
}
