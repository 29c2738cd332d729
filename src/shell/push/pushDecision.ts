import type { PushMessage } from '../../platform/platform'

/** What a push message leads to. An offer asks the person first. */
export type PushDecision =
  | { kind: 'offerTicket' | 'acceptTicket'; ticket: string }
  | { kind: 'offerOrder'; tradeId: number | string }
  | { kind: 'tell' }
  | { kind: 'nothing' }

/** A message that came while the app is open. */
export function receivedPush(message: PushMessage): PushDecision {
  const ticket = message.actionButtons?.map(ticketOf).find((found) => found !== null)
  return ticket ? { kind: 'offerTicket', ticket } : withoutTicket(message)
}

/** A message that was tapped, or one of its buttons. */
export function openedPush(message: PushMessage, buttonId: string): PushDecision {
  if (buttonId) {
    const ticket = ticketOf({ id: buttonId })
    return ticket ? { kind: 'acceptTicket', ticket } : { kind: 'nothing' }
  }
  if (!message.actionButtons?.length) return withoutTicket(message)
  const ticket = message.actionButtons.map(ticketOf).find(Boolean)
  return ticket ? { kind: 'offerTicket', ticket } : { kind: 'nothing' }
}

/** The number in a button such as `acceptRoomSupportTicket-12`; null for any other button. */
function ticketOf({ id }: { id: string }): string | null {
  const [action, ticket = ''] = id.split('-')
  return action === 'acceptRoomSupportTicket' ? ticket : null
}

function withoutTicket({ title, additionalData }: PushMessage): PushDecision {
  const { action, tradeId } = additionalData ?? {}
  if (action === 'resume' && tradeId) return { kind: 'offerOrder', tradeId }
  // The support chat shows its own messages.
  return { kind: title === 'Customer support' ? 'nothing' : 'tell' }
}
