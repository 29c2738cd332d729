import { watch } from 'vue'
import type { Services } from '../../foundation/services'
import type { Trade } from '../../ordering/records/trade'

type Uses = Pick<
  Services,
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

/** Keeps the order at the foot of the screens up to date: at every change of screen, and whenever the app comes back. */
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
    const trade = await use.latestOrder.refreshLatestOrder(ANY_TYPE).catch(() => null)
    // A newer question was answered before.
    if (question < answered) return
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
  events.on('new-trade', ({ trade }) => show(trade))
  setInterval(() => latestOrderBanner.updateClock(), CLOCK)
}
