import { hostedCharging } from '../hosted/hostedCharging'
import { paymentUpdates } from '../hosted/paymentUpdates'

interface Credentials {
  success?: boolean
  /** Of the provider's page for this payment. */
  paymentUrl?: string
  orderId?: string
}

export const multisafepay = hostedCharging({
  name: 'Multisafepay',
  folder: 'multisafePay',
  result: paymentUpdates.multisafepay,
  opensOutside: true,
  async prepare({ accountBackend, notices, texts }, { amount, store }) {
    if (!store) {
      void notices.alert(texts.t('NO_OUTLET_TAKES_PAYMENTS_HERE_YET'), texts.t('ERROR'))
      return null
    }
    const { orderId, paymentUrl, success } =
      (await accountBackend
        .post<Credentials>('/multisafePay/fetchMultisafePayCredentials', {
          amount,
          currencyCode: store.currency.toUpperCase(),
          storeId: store.id,
        })
        .catch(() => null)) ?? {}
    if (success && orderId && paymentUrl) return { reference: orderId, page: paymentUrl }
    void notices.alert('Error fetching multisafepay credentials. Please try again', texts.t('ERROR'))
    return null
  },
})
