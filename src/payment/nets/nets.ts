import { askProvider, chargeCard, sumToPay } from '../hosted/askProvider'
import type { Prepared } from '../hosted/hostedProvider'
import { hostedCharging } from '../hosted/hostedCharging'
import { isOrder } from '../purchase/purchase'
import { netsUpdates } from './netsUpdates'

interface Credentials {
  paymentId: string
  hostedPaymentPageUrl: string
}

/** Questions to the backend for a page, by method. All other methods are saved cards. */
const pages: Partial<Record<string, object>> = {
  swish: { isSwishEnabled: true },
  applePay: { isApplepayEnabled: true },
}

const NO_CREDENTIALS = 'ERROR_FETCHING_NETS_CREDENTIALS'

export const nets = hostedCharging({
  name: 'Nets',
  folder: 'nets',
  result: netsUpdates.page,
  opensOutside: true,
  prepare(use, what) {
    const { [what.method]: page } = pages
    if (page)
      return askProvider<Credentials, Prepared>(
        use,
        '/nets/fetchNetsCredentials/',
        { ...sumToPay(what), ...page },
        ({ hostedPaymentPageUrl, paymentId }) =>
          paymentId && hostedPaymentPageUrl && { reference: paymentId, page: hostedPaymentPageUrl },
        NO_CREDENTIALS,
      )
    return chargeCard<Credentials, Prepared>(
      use,
      what,
      '/nets/fetchAndChargeUnscheduledSubscription',
      { ...sumToPay(what), paymentMethodId: what.method },
      ({ paymentId }) => paymentId && { reference: paymentId, result: netsUpdates.savedCard },
      isOrder(what.buys) ? NO_CREDENTIALS : 'ERROR_CHARGING_NETS_SUBSCRIPTION',
    )
  },
})
