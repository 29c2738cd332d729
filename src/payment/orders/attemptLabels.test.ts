import { expect, test } from 'vitest'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { blockedLabel } from './attemptLabels'

test.each<[PaymentProvider, string, string]>([
  ['STRIPE', 'applePay', 'Purchase Attempt blocked'],
  ['FREEDOMPAY', 'googlePay', 'initialize Freedompay GooglePay blocked'],
  ['FREEDOMPAY', '1501', 'Purchase Attempt blocked'],
  ['NETS', '1501', 'initialize Nets blocked'],
  ['NETS', 'none', 'Purchase Attempt blocked'],
])('at %s, %s that nobody can pay with yet is logged as "%s"', (provider, method, label) =>
  expect(blockedLabel(provider, method)).toBe(label),
)
