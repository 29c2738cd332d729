import { watch } from 'vue'
import type { Services } from '../../foundation/services'

type Uses = Pick<
  Services,
  | 'buildings'
  | 'connection'
  | 'events'
  | 'frame'
  | 'latestOrderBanner'
  | 'loading'
  | 'navigation'
  | 'platform'
>

const CLOCK = 10_000

/** Keeps the order at the foot of the screens up to date: at every change of screen, and when app or network come back. */
export function followLatestOrder(use: Uses): void {
  const { buildings, connection, events, frame, latestOrderBanner, loading, navigation, platform } = use
  const ask = () => void frame.reloadFooterOrder()
  const begin = () => {
    frame.arrangeFoot()
    ask()
  }
  navigation.onChange(begin)
  platform.lifecycle.onResume(() => {
    latestOrderBanner.updateClock()
    begin()
  })
  // The picture of the landing screen shows what the landing screen will.
  void loading.reached('late').then(() => frame.arrangeFoot())
  watch(
    () => buildings.getBuildingId(),
    () => frame.arrangeFoot(),
  )
  platform.network.onChange((online) => online && ask())
  watch(
    () => connection.isOffline,
    (offline) => offline || ask(),
  )
  events.on('new-trade', ({ trade }) => frame.showLatestOrder(trade))
  setInterval(() => latestOrderBanner.updateClock(), CLOCK)
}
