/*
 * Runs single steps through `paymentLog` and checks the label and the reference with which
 * `actions.record` is called.
 */
import { expect, test, vi } from 'vitest'
import { paymentLog } from './paymentLog'

// `{}` becomes the provider's name, so the first row builds `Multisafepay checkout -
// initializeMultisafepay`, which the exceptions then respell. An empty topic leaves out its dash,
// too.
test.each([
  ['Multisafepay', 'checkout', 'initialize{}', 'Multisafepay checkout - initializeMultisafePay'],
  ['Multisafepay', 'credit', 'initialize{}', 'Multisafepay credit - Buy credit'],
  ['Adyen', '', 'listen for trade updates', 'Adyen listen for trade updates'],
  ['Nets', 'scan', 'polling for updates', 'Nets scan - polling for updates'],
  ['Worldline', 'scan', 'payment request', 'Worldline - payment request'],
])('%s %s - %s stands in the log as %s', (name, topic, step, label) => {
  const actions = { record: vi.fn() }
  paymentLog({ actions } as never, name, topic, 'ref-1')(step)
  expect(actions.record).toHaveBeenCalledWith(label, expect.anything(), false, false)
  // Compares values only, since the reference's field is named by provider, such as
  // `netsPaymentId`.
  expect(Object.values(actions.record.mock.calls[0]![1] as object)).toEqual(['ref-1'])
})
