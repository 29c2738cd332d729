/*
 * Plays three payment plugins by asking the person for the outcome and turning the chosen button
 * into the answer that the plugin in question would give. Adyen's part also posts a payment's
 * success to the page named in the set-up; the other two only answer their caller. In all three,
 * an empty answer stands for a plugin that never replies.
 */
import type { AdyenMethods, Dialogs, PaymentKits, RazorpayAnswer } from '../platform'

/** What the demonstration's backend puts into the set-up of a played plugin. */
interface PlayedSetUp {
  /** The address of the provider's page, which does the rest. */
  page: string
  sum: string
  methods?: AdyenMethods
}

export const noKits: PaymentKits = { adyen: null, worldline: null, razorpay: null }

/** The plugins of a phone that a browser plays: a dialog each. */
export function playedKits(dialogs: Dialogs, phone: 'ios' | 'android'): PaymentKits {
  // The keys become the buttons' words and the values their answers: `Pay: '0300'` shows "Pay" and
  // gives "0300".
  const ask = <Answer extends string>(title: string, message: string, answers: Record<Answer, string>) => {
    const buttons = Object.entries<string>(answers).map(([text, answer]) => ({ text, answer }))
    return dialogs.alert({ title, message, buttons })
  }
  const end = (setUp: object, how: string) =>
    fetch((setUp as PlayedSetUp).page, { method: 'POST', body: new URLSearchParams({ end: how }) })

  return {
    adyen: {
      getPaymentMethods: async (setUp) => ({
        ...(setUp as PlayedSetUp).methods,
        applePayAvailable: phone === 'ios',
        googlePayAvailable: phone === 'android',
      }),
      async startPayment(setUp) {
        const codes = {
          Pay: 'Authorised',
          Refuse: 'Refused',
          Pending: 'Pending',
          Cancel: 'Cancelled',
          Silence: '',
        }
        const code = await ask('Adyen', (setUp as PlayedSetUp).sum, codes)
        // Waits for the page's response, so that the payment is reported there before the caller
        // hears of it.
        if (code === 'Authorised') await end(setUp, 'paid')
        // The caller gets "Pending" at once, and the success is posted five seconds later.
        if (code === 'Pending') setTimeout(() => void end(setUp, 'paid'), 5_000)
        // A promise that never settles: the caller has to cope without an answer.
        return code || new Promise(() => {})
      },
      handleReturn() {},
    },
    worldline: {
      async open(request) {
        const codes = { Pay: '0300', Refuse: '0399', Cancel: '0392', Silence: '' }
        const { items } = (request as { consumerData: { items: { amount: string }[] } }).consumerData
        const code = await ask('Worldline', `₹${items[0]?.amount}`, codes)
        return code ? { msg: `${code}|played` } : new Promise(() => {})
      },
    },
    razorpay: {
      async open(options) {
        const { amount, order_id } = options as { amount: number; order_id: string }
        const events = { Pay: 'payment.success', Cancel: 'payment.cancel', Silence: '' } as const
        // The amount comes in hundredths: 12550 shows as ₹125.5.
        const event = await ask('Razorpay', `₹${amount / 100}`, events)
        const data = {
          razorpay_payment_id: `pay-${order_id}`,
          razorpay_order_id: order_id,
          razorpay_signature: 'played',
        }
        if (!event) return new Promise(() => {})
        // Only a success carries the three payment fields; a cancelled one has empty data.
        return { event, data: event === 'payment.success' ? data : {} } as RazorpayAnswer
      },
    },
  }
}
