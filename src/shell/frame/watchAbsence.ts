import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/text'

type Uses = Pick<Services, 'actions' | 'customer' | 'loading' | 'platform' | 'texts'>

/** Milliseconds after which what the app knows is too old to go on with. */
const LONG_ABSENCE = 900_000

/** What the app does when people come back to it. */
export function watchAbsence(use: Uses): void {
  const { actions, customer, loading, platform } = use
  let left = Date.now()
  let closeNotice = () => {}

  platform.network.onChange((online) => {
    if (online) closeNotice()
  })
  platform.lifecycle.onPause(() => {
    left = Date.now()
    actions.record('on pause')
  })
  platform.lifecycle.onResume(() => {
    const duration = Date.now() - left
    actions.record('on resume', { duration })
    closeNotice()
    if (!platform.network.isOnline())
      tellOffline(use, new Promise<void>((resolve) => (closeNotice = resolve)))
    if (duration > LONG_ABSENCE && loading.state.appLoaded) {
      loading.restart()
      platform.lifecycle.reload()
    } else customer.retrieve().catch(() => {})
  })
}

function tellOffline({ platform, texts }: Uses, until: Promise<void>): void {
  void platform.dialogs.alert({
    title: capitalizeFirstLetter(texts.t('NO_NETWORK_CONNECTIVITY')),
    message: texts.t('PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN') + texts.t('FULL_STOP'),
    buttons: [{ text: texts.t('OK'), answer: true }],
    until,
  })
}
