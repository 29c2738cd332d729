import { ORDER_STATE } from '../src/orders/records/orderStates'
import type { Site } from '../backend/site/site'

const MAYA = 101
const DAY = 86_400_000
const MINUTE = 60_000

export const LARGE_ORDER = 9000

/** Lets Maya wait for one order alone, which has so many lines. */
export function placeLargeOrder(site: Site, lines: number): void {
  for (const { id } of site.trades.of(MAYA)) site.trades.change(id, { state: ORDER_STATE.done })
  const dishes = ['Garden bowl', 'Roast tomato soup', 'Oat cookie']
  const chosen = Array.from({ length: lines }, (_, line) => dishes[line % dishes.length]!)
  site.trades.place(Date.now() - MINUTE, chosen, { id: LARGE_ORDER, state: 3, responseTime: Date.now() })
}

/** The kitchen lets it wait, or accepts it. */
export const moveOrder =
  (state: 1 | 3) =>
  ({ trades }: Site): void =>
    void trades.change(LARGE_ORDER, { state })

/** Gives Maya as many orders of the last days, and two that are on their way. */
export function addOrders({ trades }: Site, count: number): void {
  for (let day = count; day > 0; day -= 1) {
    const time = Date.now() - day * DAY
    const rating = day % 3 ? 0 : 5
    trades.place(time, ['Garden bowl', 'Oat cookie'], {
      state: ORDER_STATE.done,
      actualCompletionTime: time + 12 * MINUTE,
      rating,
    })
  }
  for (const dish of ['Garden bowl', 'Turkey club']) trades.place(Date.now(), [dish], { state: 3 })
}
