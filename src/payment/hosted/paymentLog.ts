import type { Services } from '../../foundation/services'
import { exceptions, NETS_EXPRESS } from './paymentLabels'

/** Records a step of a payment, but never a provider's answer. */
export type PaymentLog = (step: string, isError?: boolean, data?: object) => void

/** Names of a payment's reference in the log, by provider. */
const references: Readonly<Partial<Record<string, string>>> = {
  Adyen: 'adyenPaymentId',
  Multisafepay: 'multiSafePayOrderId',
  Nets: 'netsPaymentId',
  Worldlineblue: 'merchantReference',
  Worldlineswiss: 'worldlineswissRequestId',
}

/**
 * `word`: where it is paid, such as `checkout`; empty where the label doesn't say it. In a step, `{}` stands for the
 * provider.
 */
export const paymentLog =
  ({ actions }: Pick<Services, 'actions'>, name: string, word: string, reference?: string): PaymentLog =>
  (step, isError = false, data = {}) => {
    const label = `${name} ${word && `${word} - `}${step.replace('{}', name)}`
    const named = reference && { [references[name] ?? 'reference']: reference }
    actions.record(
      exceptions[label] ?? label.replace(NETS_EXPRESS, 'n'),
      { ...named, ...data },
      false,
      isError,
    )
  }
