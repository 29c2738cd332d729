import type { TimeOffer } from '../../catalogue/times/offeredTimes'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import type { CartLine } from '../../ordering/cart/cartLine'
import TimeSheet from '../../ordering/times/TimeSheet.vue'

type Uses = Pick<Services, 'dropOffTimes' | 'platform' | 'texts'>

/** Asks when one line is to be brought: at the latest with the whole order. */
export async function chooseDropOff(
  { dropOffTimes, platform, texts }: Uses,
  life: Lifetime,
  line: CartLine,
  offer: TimeOffer,
): Promise<void> {
  const { latest } = dropOffTimes.state
  if (latest === null) return
  const window = {
    title: texts.t('DROP_OFF_TIME'),
    offer: { ...offer, latest: new Date(latest) },
    chosen: new Date(line.selectedTime ?? latest),
    asap: false,
  }
  const time = await life.openOne(() => platform.windows.open(TimeSheet, window))
  if (time) dropOffTimes.updateCartItemSelectedTime(line.id, time.getTime())
}
