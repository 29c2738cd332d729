import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { PushMessage } from '../../platform/platform'
import { openedPush, receivedPush, type PushDecision } from './pushDecision'

/** Lets push messages reach the person, whether they come while the app is open or lead into it. */
export function startPush(use: Services): void {
  use.platform.push.start(use.edition.state.pushApplicationId, {
    received: (message) => void act(use, message, receivedPush(message)),
    opened: (message, buttonId) => void act(use, message, openedPush(message, buttonId)),
  })
}

/** The texts of push messages come from the backend in English, and so do the answers. */
async function act(use: Services, message: PushMessage, decision: PushDecision): Promise<void> {
  switch (decision.kind) {
    case 'acceptTicket':
      await acceptTicket(use, decision.ticket)
      break
    case 'offerTicket':
      if (await confirm(use, message, 'ACCEPT')) await acceptTicket(use, decision.ticket)
      break
    case 'offerOrder':
      if (await confirm(use, message, 'RESUME')) await resumeOrder(use, Number(decision.tradeId))
      break
    case 'tell':
      await use.notices.alert(message.body ?? '', message.title ?? '')
      break
  }
}

function confirm({ platform, texts }: Services, { title = '', body = '' }: PushMessage, yes: TextKey) {
  return platform.dialogs.alert({
    title,
    message: body,
    buttons: [
      { text: texts.t('DISMISS'), answer: false, role: 'cancel' },
      { text: texts.t(yes), answer: true },
    ],
  })
}

async function acceptTicket({ notices, supportProblems, texts }: Services, ticket: string): Promise<void> {
  const id = parseInt(ticket, 10)
  const accepted = !Number.isNaN(id) && (await supportProblems.acceptRoomSupportTicket(id).catch(() => false))
  if (accepted) await notices.alert(texts.t('ACCEPTED_THE_ROOM_SUPPORT_REQUEST'), texts.t('SUCCESS'))
  else await notices.alert(texts.t('FAILED_TO_ACCEPT_THE_ROOM_SUPPORT_REQUEST'), texts.t('ERROR'))
}

async function resumeOrder(
  { events, navigation, notices, pendingLink, texts }: Services,
  orderId: number,
): Promise<void> {
  const params = { orderId, resumeOrder: true }
  const { name } = navigation.current ?? {}
  if (Number.isNaN(orderId)) await notices.alert(texts.t('FAILED_TO_RESUME_THE_ORDER___'), texts.t('ERROR'))
  else if (name === 'app.latest-order') events.emit('resume-order', { orderId })
  // The message has opened the app, which still gathers what the page needs.
  else if (name === 'app.loading')
    pendingLink.set({ deepLinkRedirectObject: { link: 'app.latest-order', params } })
  else await navigation.go('app.latest-order', params)
}

declare module '../../foundation/Events' {
  interface AppEvents {
    /** The person wants to go on with an order while the page of the latest order is shown. */
    'resume-order': { orderId: number }
  }
}
