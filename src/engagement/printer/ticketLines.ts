import type { Trade, TradeItem } from '../../orders/records/trade'
import { getPlace, hasPlace } from '../../orders/tracking/place'
import { splitDescription } from '../../orders/tracking/splitDescription'
import { printable, printableTime } from './printable'

/** How a partner wants its tickets. */
export interface TicketStyle {
  language: string
  /** True: a modifier's short name comes before its text for the kitchen. */
  modifierNameFirst: boolean
}

export const NO_PLACE = 'Express Lane Pickup Point'
export const BASKET = 'Basket Contents:\n'

export const customerLine = ({ customerFirstName, customerLastName }: Partial<Trade>): string =>
  `Customer name: ${printable(customerFirstName)} ${printable(customerLastName)}\n`

/** The line with the order's place. Empty: it has none. */
export const placeLine = (order: Trade): string =>
  hasPlace(order) ? `Collection Location: ${printable(getPlace(order)) || NO_PLACE}\n` : ''

export const timeLine = (time: number | null | undefined, { language }: TicketStyle): string =>
  `Collection Time: ${printableTime(time, language)}\n\n`

/** What the kitchen makes. */
export const itemLines = ({ tradeItems }: Trade, style: TicketStyle): string =>
  tradeItems.map((item) => linesOf(item, style)).join('')

function linesOf(item: TradeItem, style: TicketStyle): string {
  const text = item.descriptionForMerchant || item.description
  const { name, options, recipient } = splitDescription(text)
  const [count = item.quantity] = /^\S+(?= )/.exec(text) ?? []
  const choices = choicesOf(item, style)
  return [
    `${count}x ${name}`,
    // If the record doesn't list the choices, the text that sums them up is printed.
    ...(choices.length || !options ? choices : [options]).map((choice) => `  ${choice}`),
    ...(item.comments ? [`  Special Instructions: ${item.comments}`] : []),
    ...(recipient ? [`  For:  ${recipient}`] : []),
  ]
    .map((line) => `${printable(line)}\n`)
    .join('')
}

const choicesOf = ({ modifiers }: TradeItem, { modifierNameFirst }: TicketStyle): string[] =>
  (modifiers ?? []).flatMap(({ description, name, quantity }) => {
    const label = modifierNameFirst ? name || description : description || name
    if (!label) return []
    return [quantity && quantity > 1 ? `${label} (x${quantity})` : label]
  })
