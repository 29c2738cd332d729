import type { RecentNotification } from '../../customer/records'
import { Query } from '../../foundation/screens/Query'
import { deepClone } from '../../foundation/values/copy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** The messages that the customer was sent. Opening the screen marks them as read. */
export class RecentNotificationsCtrl {
  /** The messages as they were on arrival: those that were unread keep their mark during this visit. */
  readonly notifications: Query<readonly RecentNotification[]>

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.recent-notifications'>,
  ) {
    const { actions, navigation } = use
    actions.record('access page', { page: 'Recent Notifications' })
    screen.onBack(() => navigation.backOrHome())
    this.notifications = new Query(use, screen.life, () => this.read())
  }

  private async read(): Promise<readonly RecentNotification[]> {
    const { recentNotifications } = this.use
    // A link can open this screen before the app has loaded the messages.
    if (!recentNotifications.state.isKnown) await recentNotifications.retrieveRecentNotifications()
    const notifications = deepClone(recentNotifications.state.notifications)
    const unread = notifications.filter(({ converted }) => !converted).map(({ id }) => id)
    // Somebody who has left already hasn't read them.
    if (unread.length && !this.screen.life.ended)
      recentNotifications.markNotificationsRead(unread).catch(() => {})
    return notifications
  }
}
