import { deepClone } from '../../foundation/values/copy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'actions' | 'navigation' | 'platform' | 'recentNotifications'>

/** The messages that the customer was sent. To open them is to read them. */
export class RecentNotificationsCtrl {
  /** A copy: what was unread on arrival keeps its mark during this visit. */
  readonly notifications

  constructor(use: Uses, screen: Screen<'app.recent-notifications'>) {
    const { actions, navigation, recentNotifications } = use
    actions.record('access page', { page: 'Recent Notifications' })
    screen.onBack(() => navigation.backOrHome())
    this.notifications = deepClone(recentNotifications.state.notifications)
    const unread = this.notifications.filter(({ converted }) => !converted).map(({ id }) => id)
    if (unread.length) recentNotifications.markNotificationsRead(unread).catch(() => {})
  }
}
