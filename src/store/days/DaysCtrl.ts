/*
 * Tells which day a store's menu is for and lets people choose another. The choice itself lives in
 * the basket's wishes, not here: `choose` writes it there, and `wanted` reads it back against the
 * clock in `state`. The labels and the times for closing and reopening are worked out from the
 * same clock, so they move on as it ticks.
 */
import type { MenuView } from '../../catalogue/menu/MenuView'
import type { Store } from '../../catalogue/records/store'
import { cutOffOf } from '../../catalogue/times/cutOff'
import { dayLabel, reopeningDay } from '../../catalogue/times/orderableDays'
import { readableMinute } from '../../catalogue/times/weekTable'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { minuteClock } from '../../foundation/screens/minuteClock'
import type { Services } from '../../foundation/services'
import { steady } from '../../foundation/steady'
import { dateText } from '../../foundation/values/dateText'
import { minuteOfDay } from '../../foundation/values/days'
import { getDateString, isSameDay } from '../../foundation/values/time'
import { chosenDay } from '../../ordering/cart/wishes'

interface DaysScreen {
  readonly store: Store
  readonly view: MenuView
  readonly cart: { startOver(): Promise<void> }
}

/** The day for which people order. Days follow the clock: a kiosk stays on this screen overnight. */
export class DaysCtrl {
  readonly state: { readonly now: Date }
  /** The chosen day, which the basket keeps. Null: the first day for which people can order. */
  private readonly wanted = steady(() => chosenDay(this.use.cart.state.wishes, this.state.now))

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: DaysScreen,
  ) {
    // The function behind `wanted` reads `state`, so it must not run before this assignment.
    this.state = minuteClock(use, life)
  }

  get chosen(): Date | null {
    return this.wanted.value
  }

  /**
   * Never null, unlike `chosen`: without a date from the view, the current time stands in.
   */
  get date(): Date {
    return this.screen.view.date ?? this.state.now
  }

  get label(): string {
    return dayLabel(this.date, this.state.now, this.use.texts)
  }

  get hasChoice(): boolean {
    return this.screen.view.days.length > 1
  }

  /** Until when people can order for today. Empty: there is no such limit. */
  get cutOff(): string {
    const { build, texts } = this.use
    const cutOff = cutOffOf(this.screen.store, this.state.now)
    if (!cutOff) return ''
    const cutOffTimeString = readableMinute(cutOff.minute, build.state.timeFormat)
    return cutOff.isPast
      ? texts.t('PAST_ORDER_TIME_EXPLANATION__CUT_OFF_TIME_STRING__', { cutOffTimeString })
      : texts.t('DAILY_ORDER__CUT_OFF_TIME_STRING__', { cutOffTimeString })
  }

  /** When a closed store opens again. Empty: it takes orders, or the time isn't known. */
  get reopening(): string {
    const { build, orderTimes, texts } = this.use
    const { store } = this.screen
    const { now } = this.state
    // The reopening time is looked up only if no day can be ordered for. One orderable day is
    // enough to leave the text empty.
    const opening = orderTimes.orderableDays(store, now).length ? null : orderTimes.reopening(store, now)
    if (!opening) return ''
    return texts.t('_STORE__IS_CURRENTLY_CLOSED_WILL_REOPEN__DAY__AT__TIME__CHECK_BACK_LATER', {
      store: store.name,
      day: reopeningDay(opening, now, texts),
      time: readableMinute(minuteOfDay(opening), build.state.timeFormat),
    })
  }

  async choose(): Promise<void> {
    const { texts } = this.use
    const { days } = this.screen.view
    // Read before the question opens, because the clock may tick while people think. The answer is
    // compared with the day that was marked for them.
    const before = this.date
    const question = {
      title: texts.t('DATE'),
      choices: days.map((day) => ({
        id: getDateString(day),
        name: dateText(day, 'EEEE, dd MMMM', texts.state.language),
      })),
      chosen: [getDateString(before)],
    }
    const id = await chooseOne(this.use, this.life, question)
    // Ids are date strings, so the answer is turned back into a day from the list that was shown.
    // An answer that fits none of them changes nothing, nor does the day that was chosen before.
    const day = days.find((one) => getDateString(one) === id)
    if (!day || isSameDay(day, before)) return
    this.use.cart.wish({ day: getDateString(day) })
    // The new day is stored before the basket starts over, and `choose` ends only once that is
    // done.
    if (this.screen.store.lockDateSelection) await this.screen.cart.startOver()
  }
}
