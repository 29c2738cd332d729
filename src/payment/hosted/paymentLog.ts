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
 * Makes the log of a payment. `topic`: the part of its labels after the provider's name, such as `checkout`; empty for
 * none. In a step, `{}` stands for the provider.
 */
export const paymentLog =
  ({ actions }: Services, name: string, topic: string, reference?: string): PaymentLog =>
  (step, isError = false, data = {}) => {
    const label = `${name} ${topic && `${topic} - `}${step.replace('{}', name)}`
    const named = reference && { [references[name] ?? 'reference']: reference }
    actions.record(
      exceptions[label] ?? label.replace(NETS_EXPRESS, 'n'),
      { ...named, ...data },
      false,
      isError,
    )
  }
