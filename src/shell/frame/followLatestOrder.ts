import { watch } from 'vue'
import type { Services } from '../../foundation/services'
import { NoOrder } from '../../ordering/latest/latestOrderService'
import type { Trade } from '../../ordering/records/trade'

type Uses = Pick<
  Services,
  | 'connection'
  | 'customer'
  | 'events'
  | 'latestOrder'
  | 'latestOrderBanner'
  | 'loading'
  | 'navigation'
  | 'platform'
  | 'webSocket'
>

const ANY_TYPE = -1
const CLOCK = 10_000

/** Keeps the order at the foot of the screens up to date: at every change of screen, and when app or network come back. */
export function followLatestOrder(use: Uses): void {
  const { events, latestOrderBanner, navigation, platform } = use
  let questions = 0
  let answered = 0

  const show = (trade: Trade) => {
    use.webSocket.initialize(trade)
    latestOrderBanner.createStatusMessage(trade)
  }

  const ask = async () => {
    // Nobody is signed in, or the app is still loading.
    if (!use.customer.load()) return
    const question = ++questions
    // The phone shows what it knows: the answer can wait for the first screen.
    if (latestOrderBanner.latestOrderObject.message) await use.loading.reached('drawn')
    const trade = await use.latestOrder
      .refreshLatestOrder(ANY_TYPE)
      .catch((refusal: unknown) => (refusal instanceof NoOrder ? null : undefined))
    // What is known stays until somebody knows better. A newer question may have been answered before.
    if (trade === undefined || question < answered) return
    answered = question
    if (trade) show(trade)
    else latestOrderBanner.createStatusMessage(null)
  }

  navigation.onChange(() => void ask())
  // As early as it can be: when it comes after the first screen, the tabs move up under the thumb.
  watch(
    () => !!use.customer.load(),
    () => void ask(),
  )
  platform.lifecycle.onResume(() => void ask())
  platform.network.onChange((online) => online && void ask())
  watch(
    () => use.connection.isOffline,
    (offline) => offline || void ask(),
  )
  events.on('new-trade', ({ trade }) => show(trade))
  setInterval(() => latestOrderBanner.updateClock(), CLOCK)
}
