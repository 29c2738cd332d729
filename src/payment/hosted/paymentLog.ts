import type { Services } from '../../foundation/services'

/** Records a step of a payment. Nobody reads there what a provider has answered. */
export type PaymentLog = (step: string, isError?: boolean) => void

/** Labels that don't follow the pattern. */
const exceptions: Readonly<Record<string, string>> = {
  'Nets listen for trade updates': 'nets listen for trade updates',
  'Multisafepay checkout - initializeMultisafepay': 'Multisafepay checkout - initializeMultisafePay',
  'Multisafepay scan - initializeMultisafepay': 'Multisafepay scan - initializeMultisafePay',
  'Worldlineblue checkout - save order detail success': 'worldlineblue checkout - save order detail success',
  'Worldlineblue checkout - save order detail error': 'worldlineblue checkout - save order detail error',
  'Worldlineblue checkout - listen for updates error': 'Worldlineblue listen for updates error',
  'Worldlineblue scan - listen for updates error': 'Worldlineblue listen for updates error',
  'Nets checkout - save order detail success': 'nets checkout - save order detail success',
  'Nets checkout - save order detail error': 'nets checkout - save order detail error',
  'Nets checkout - listen for updates error': 'Nets checkout - nets listen for updates error',
}

/** `word`: where it is paid, such as `checkout`; empty where the label doesn't say it. `data`: what names the payment. */
export const paymentLog =
  ({ actions }: Pick<Services, 'actions'>, name: string, word: string, data: object = {}): PaymentLog =>
  (step, isError = false) => {
    const label = `${name} ${word && `${word} - `}${step}`
    actions.record(exceptions[label] ?? label, data, false, isError)
  }
