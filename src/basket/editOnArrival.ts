import { watch } from 'vue'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import type { LinesCtrl } from '../lines/LinesCtrl'
import type { CartPrices } from '../ordering/prices/CartPrices'

/** Opens the line at this index, which people came to change, as soon as there is a price. */
export function editOnArrival(
  { cart }: Pick<Services, 'cart'>,
  life: Lifetime,
  { state }: Pick<CartPrices, 'state'>,
  lines: LinesCtrl,
  index: number,
): void {
  const line = cart.state.lines[index]
  if (!line) return
  const stop = watch(
    () => state.phase,
    (phase) => {
      if (phase !== 'priced') return
      stop()
      lines.openLine(line.id)
    },
  )
  life.onEnd(stop)
}
