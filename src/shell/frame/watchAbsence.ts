import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/text'

type Uses = Pick<Services, 'actions' | 'customer' | 'loading' | 'platform' | 'texts'>

/** Milliseconds after which what the app knows is too old to go on with. */
const LONG_ABSENCE = 900_000

/** What the app does when people come back to it. */
export function watchAbsence(use: Uses): void {
  const { actions, customer, loading, platform } = use
  let left = Date.now()

  platform.lifecycle.onPause(() => {
    left = Date.now()
    actions.record('on pause')
  })

  platform.lifecycle.onResume(() => {
    const duration = Date.now() - left
    actions.record('on resume', { duration })
    if (!platform.network.isOnline()) tellOffline(use)
    if (duration > LONG_ABSENCE && loading.state.appLoaded) {
      loading.restart()
      platform.lifecycle.reload()
    } else customer.retrieve().catch(() => {})
  })
}

/** The notice goes by itself as soon as there is a network again, or when the person comes back once more. */
function tellOffline({ platform, texts }: Uses): void {
  const { dialogs, lifecycle, network } = platform
  const over = new Promise<void>((resolve) => {
    const stops = [network.onChange((online) => online && end()), lifecycle.onResume(() => end())]
    const end = () => {
      for (const stop of stops) stop()
      resolve()
    }
  })
  void dialogs.alert({
    title: capitalizeFirstLetter(texts.t('NO_NETWORK_CONNECTIVITY')),
    message: texts.t('PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN') + texts.t('FULL_STOP'),
    buttons: [{ text: texts.t('OK'), answer: true }],
    until: over,
  })
}
