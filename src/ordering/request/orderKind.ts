import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { OrderDraft } from './orderDraft'

type Style = Pick<OrderDraft, 'style'>

/** The type by which kitchen, allowances and prices know the order. */
export const tradeTypeOf = (
  { hasPrepareOnArrival }: Pick<Store, 'hasPrepareOnArrival'>,
  orderType: number,
): number =>
  hasPrepareOnArrival && orderType === ORDER_TYPE.orderAhead ? ORDER_TYPE.prepareOnArrival : orderType

/** Whether the kitchen begins when the customer is there. */
export const isMadeOnArrival = (store: Pick<Store, 'hasPrepareOnArrival'>, orderType: number): boolean =>
  tradeTypeOf(store, orderType) === ORDER_TYPE.prepareOnArrival

export const isByRobot = ({ kiwiBot }: Pick<Store, 'kiwiBot'>, orderType: number): boolean =>
  kiwiBot && orderType === ORDER_TYPE.delivery

export const isAtTable = ({ hasTableService }: Pick<Store, 'hasTableService'>, { style }: Style): boolean =>
  !!hasTableService && style === ORDER_STYLE.eatIn

/** Robots also wait at the store, for people who come there. */
export const goesToAddress = (
  { distributionPostcode, kiwiBot }: Pick<Store, 'distributionPostcode' | 'kiwiBot'>,
  { style }: Style,
): boolean => (kiwiBot ? style === ORDER_STYLE.delivery : !!distributionPostcode)

/** Whether the order needs a phone number: the store, or whoever brings it, has to be able to call. */
export const needsPhone = (
  { isPhoneNumberMandatory, kiwiBot }: Pick<Store, 'isPhoneNumberMandatory' | 'kiwiBot'>,
  { style }: Style,
): boolean => isPhoneNumberMandatory || (kiwiBot && style === ORDER_STYLE.delivery)
