/*
 * Lists the customer's reservations and opens a prefilled support message about one of them.
 * Loading the list also starts loading the outlets that aren't known yet. `storeOf` looks up the
 * outlet anew on each call, so it can be empty at first and the support text then has no store
 * name.
 */
import type { ReservedSlot } from '../../customer/records'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { convertToReadableTimeString } from '../../foundation/values/time'

/** All that the customer has reserved, the newest first. */
export class ReservationSlotsCtrl {
  readonly reserved: Query<ReservedSlot[]>

  constructor(
    private readonly use: Services,
    screen: Screen<'app.reservation-slots'>,
  ) {
    use.actions.record('access page', { page: 'Reservation Slots' })
    screen.onBack(() => this.back())
    this.reserved = new Query(use, screen.life, () => this.load())
  }

  storeOf({ storeId }: ReservedSlot) {
    return this.use.stores.getStore(storeId)
  }

  startTime({ hour, minute, reservationDate }: ReservedSlot): number {
    // The date gives the day; its own time is overwritten by the slot's hour and minute, in the
    // phone's time zone.
    return new Date(reservationDate).setHours(hour, minute, 0, 0)
  }

  goToSupport(slot: ReservedSlot): void {
    const { build, edition, navigation, texts } = this.use
    const question = texts.t('HI_I_NEED_HELP_WITH_RESERVED_SLOT__ID__AT__APP__STORE__DATE', {
      id: slot.id,
      app: edition.state.splashScreenPartnerName,
      store: this.storeOf(slot)?.name ?? '',
      date: convertToReadableTimeString(slot.hour, slot.minute, build.state.timeFormat),
    })
    void navigation.go('app.support', { preFillMessage: `${question}${texts.t('COLON')}\n\n` })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  /** The list doesn't wait for outlets of other sites, which are loaded afterwards. */
  private async load(): Promise<ReservedSlot[]> {
    const { reservations, stores } = this.use
    const slots = await reservations.getAllReservationSlots()
    // A set, so slots at outlets 5, 5 and 8 lead to two requests, not three.
    const missing = new Set(slots.filter((slot) => !this.storeOf(slot)).map(({ storeId }) => storeId))
    for (const storeId of missing) void stores.retrieveStore(storeId).catch(() => {})
    return slots.toSorted((a, b) => b.reservationDate - a.reservationDate)
  }
}
