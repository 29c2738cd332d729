import type { PossibleTimes } from '../catalogue/times/offeredTimes'
import { openLate } from '../foundation/screens/fetchLate'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import type { CartLine } from '../ordering/cart/cartLine'

/** Asks when one line is to be brought: at the latest with the whole order. */
export async function chooseDropOff(
  use: Services,
  life: Lifetime,
  line: CartLine,
  possibleTimes: PossibleTimes,
): Promise<void> {
  const { dropOffTimes, texts } = use
  const { latest } = dropOffTimes.state
  if (latest === null) return
  const props = {
    title: texts.t('DROP_OFF_TIME'),
    possibleTimes: { ...possibleTimes, latest: new Date(latest) },
    chosen: new Date(line.selectedTime ?? latest),
    asap: false,
  }
  const time = await openLate(use, life, () => import('../ordering/times/TimeSheet.vue'), props)
  if (time) dropOffTimes.updateCartItemSelectedTime(line.id, time.getTime())
}
