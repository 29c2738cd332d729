import { reactive } from 'vue'
import type { Services } from '../foundation/services'
import { aNumber, aText, listOrNothing, recordOf } from '../foundation/values/reader'
import type { RecentNotification } from './records'

const notificationReader = recordOf<Partial<RecentNotification>>({
  'title?': aText,
  'message?': aText,
  'time?': aNumber,
})

/** The messages that the customer was sent lately. */
export class RecentNotificationsService {
  readonly state = reactive({
    notifications: [] as RecentNotification[],
    /** True once the backend, or the phone's stored copy, has named the messages. */
    isKnown: false,
  })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, { notifications: [], isKnown: false }))
  }

  /** Asks for the messages. Rejects when neither the backend nor the phone's stored copy has them. */
  async retrieveRecentNotifications(): Promise<RecentNotification[]> {
    const path = '/customer/recentNotifications'
    const reply = await this.use.accountBackend.cached(path, listOrNothing(notificationReader))
    if (!reply) return Promise.reject('error')
    this.state.notifications = reply.map((sent) => completeNotification(sent, Date.now()))
    this.state.isKnown = true
    return this.state.notifications
  }

  /** Marks messages as read, on the screen at once. */
  markNotificationsRead(ids: readonly number[]): Promise<unknown> {
    for (const notification of this.state.notifications)
      if (ids.includes(notification.id)) notification.converted = true
    return this.use.accountBackend.post('/customer/markNotificationsRead', { notificationIdList: [...ids] })
  }
}

export function completeNotification(sent: Partial<RecentNotification>, now: number): RecentNotification {
  return {
    id: sent.id ?? 0,
    title: unescaped(sent.title ?? ''),
    message: unescaped(sent.message ?? ''),
    time: sent.time ?? now,
    converted: sent.converted ?? false,
  }
}

/** A text without its backslashes: some arrive as they stood inside a JSON text. */
function unescaped(text: string): string {
  if (!text.includes('\\')) return text
  try {
    return String(JSON.parse(`"${text}"`))
  } catch {
    return text
  }
}
