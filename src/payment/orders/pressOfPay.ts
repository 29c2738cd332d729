/** Modules that nobody needs before they press pay. */
export { freezeOrder } from './freezeOrder'
export { leftPayment } from './leftPayment'
export { OrderAttempt } from './OrderAttempt'
export { hasRisen } from './priceRise'
