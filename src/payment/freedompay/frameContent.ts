/*
 * Describes what a frame's content must hold and carries the provider's figures back into the
 * configuration with which it was opened. `contentReader` reads the reply, and `withFigures` then
 * returns a copy, leaving the configuration it was given unchanged.
 */
import { aFlag, aText, each, recordOf } from '../../foundation/values/reader'
import type { HpcIframeConfiguration } from './frameConfigurations'

/** A frame's content, as the provider sends it. */
export interface HpcIframeContent {
  success?: boolean
  iframeContent: string
  sessionKey: string
  amount: string
  isoCurrencyCode: string
  orderNumber: string
  message: string
}

export const contentReader = recordOf<HpcIframeContent>({
  'success?': aFlag,
  ...each(aText, 'iframeContent', 'sessionKey', 'amount', 'isoCurrencyCode', 'orderNumber', 'message'),
})

/** The configuration with the provider's own figures, by which it goes on. */
export function withFigures(
  { ConsumerAuthentication, OrderDetails, ...rest }: HpcIframeConfiguration,
  { amount, isoCurrencyCode, orderNumber }: HpcIframeContent,
): HpcIframeConfiguration {
  // Looked up by the key of each field: 'Amount' and 'CurrencyCode' turn from text into whole
  // numbers, so '826' becomes 826. Other fields keep value and place.
  const figures: Partial<Record<string, string>> = { Amount: amount, CurrencyCode: isoCurrencyCode }
  const Fields = ConsumerAuthentication.Fields.map(({ key, value }) => {
    const { [key]: figure } = figures
    return { key, value: figure === undefined ? value : parseInt(figure) }
  })
  return {
    ...rest,
    ConsumerAuthentication: { ...ConsumerAuthentication, Fields },
    OrderDetails: { ...OrderDetails, OrderNumber: orderNumber },
  }
}
