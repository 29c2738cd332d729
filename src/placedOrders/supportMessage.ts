import type { Services } from '../foundation/services'
import { dateText } from '../foundation/values/dateText'

/** How a question about an order begins. The customer writes on below it. */
export function supportMessage(
  { edition, texts }: Services,
  order: { id: number | string; store?: string; time?: number | null; aifiOrderId?: string | null },
): string {
  const greeting = texts.t('HI_I_NEED_HELP_WITH_ORDER__ID__AT__APP__STORE__DATE', {
    id: order.id,
    app: edition.state.splashScreenPartnerName,
    store: order.store ?? '',
    // Those who answer read English.
    date: dateText(new Date(order.time ?? NaN), 'EEE MMM dd yyyy', 'en'),
  })
  const visit = order.aifiOrderId ? ` (AiFi order #${order.aifiOrderId})` : ''
  return `${greeting}${visit}${texts.t('COLON')}\n\n`
}
