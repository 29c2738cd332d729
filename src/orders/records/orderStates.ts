/** 0 to 2 wait for the store; 3, 4 and 9 are accepted. */
export const ORDER_STATE = {
  outOfStock: 5,
  done: 6,
  cancelled: 7,
  notAcceptedInTime: 8,
  altered: 10,
  paymentFailed: 13,
  /** The kitchen begins when the customer says that they are here. */
  waitingForCustomer: 14,
} as const

const accepted = [3, 4, 9]
const failed: readonly number[] = [
  ORDER_STATE.outOfStock,
  ORDER_STATE.cancelled,
  ORDER_STATE.notAcceptedInTime,
  ORDER_STATE.altered,
  ORDER_STATE.paymentFailed,
]

export const waitsForStore = (state: number): boolean => state >= 0 && state <= 2
export const isAccepted = (state: number): boolean => accepted.includes(state)
/** Neither done nor failed, and nobody has to come first. */
export const isUnderWay = (state: number): boolean => waitsForStore(state) || isAccepted(state)
export const hasFailed = (state: number): boolean => failed.includes(state)
export const isOver = (state: number): boolean => state === ORDER_STATE.done || hasFailed(state)
