import { askProvider, sumToPay } from '../hosted/askProvider'
import { hostedCharging } from '../hosted/hostedCharging'

interface Credentials {
  success: boolean
  paymentUrl: string
  orderId: string
}

export const multisafepay = hostedCharging({
  name: 'Multisafepay',
  folder: 'multisafePay',
  result: {
    collection: 'multisafepayPayments',
    key: 'orderId',
    state: 'financialStatus',
    ends: { completed: 'paid', cancelled: 'cancelled', expired: 'failed', declined: 'failed' },
    status: '/multisafePay/getPaymentStatus?orderId=',
    patience: 300_000,
  },
  opensOutside: true,
  prepare: (use, what) =>
    askProvider<Credentials, { reference: string; page: string }>(
      use,
      '/multisafePay/fetchMultisafePayCredentials',
      { ...sumToPay(what), storeId: what.store?.id },
      ({ orderId, paymentUrl, success }) =>
        success && orderId && paymentUrl && { reference: orderId, page: paymentUrl },
      'ERROR_FETCHING_MULTISAFEPAY_CREDENTIALS',
    ),
})
