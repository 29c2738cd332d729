import { askProvider, sumToPay } from '../hosted/askProvider'
import type { Prepared } from '../hosted/hostedProvider'
import { hostedCharging } from '../hosted/hostedCharging'
import { isOrder } from '../purchase/purchase'

interface Credentials {
  paymentUrl: string
  merchantReference: string
  hostedCheckoutId: string
}

export const worldlineblue = hostedCharging({
  name: 'Worldlineblue',
  folder: 'worldlineblue',
  result: {
    collection: 'worldlinebluePayments',
    key: 'merchantReference',
    state: 'status',
    ends: { CAPTURED: 'paid', CANCELLED: 'cancelled', REJECTED: 'failed' },
    status: '/worldlineblue/getHostedCheckoutStatus?hostedCheckoutId=',
    patience: 900_000,
  },
  prepare(use, what) {
    const { buys } = what
    const isForOrder = isOrder(buys)
    return askProvider<Credentials, Prepared>(
      use,
      '/worldlineblue/fetchWorldlineblueCredentials/',
      // Meal vouchers pay only meals of which nothing else has paid a part.
      { ...sumToPay(what), isPluxeeEnabled: isForOrder && !buys.redeemed },
      ({ hostedCheckoutId, merchantReference, paymentUrl }) =>
        // Without an id of its checkout, nobody could tell whether a top-up was paid.
        paymentUrl &&
        merchantReference &&
        (isForOrder || hostedCheckoutId) && {
          reference: merchantReference,
          askBy: hostedCheckoutId,
          page: paymentUrl,
        },
      'ERROR_FETCHING_WORLDLINEBLUE_CREDENTIALS',
    )
  },
})
