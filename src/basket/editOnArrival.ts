import { watch } from 'vue'
import type { LateItemOpener } from '../customisation/LateItemOpener'
import type { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import type { PriceSession } from '../ordering/prices/priceSession'

/** Somebody was sent to the basket to change the line at this place: it opens once, with the first price. */
export function editOnArrival(
  { cart }: Pick<Services, 'cart'>,
  life: Lifetime,
  { state }: Pick<PriceSession, 'state'>,
  dishes: LateItemOpener,
  place: number,
): void {
  const line = cart.state.lines[place]
  if (!line) return
  const stop = watch(
    () => state.phase,
    (phase) => {
      if (phase !== 'priced') return
      stop()
      void dishes.openItem({ kind: 'line', lineId: line.id })
    },
  )
  life.onEnd(stop)
}
