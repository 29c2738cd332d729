/*
 * Offers the slots of one day at one outlet and books the chosen one. A watch on the outlet's
 * cloud counter for that day feeds the reactive state, and from counts and clock the computed
 * slots, the chosen slot and the free tables follow. Booking renews the clock, reads these getters
 * again and hands the place to `bookSlot`, which settles with the cloud whether it is really free.
 * When the day changes, the choice and counts are cleared and the watch moves to the new day's
 * counter.
 */
import { computed, shallowReactive } from 'vue'
import type { StoreTable } from '../../catalogue/records/store'
import { slotMinutes } from '../../customer/ReservationService'
import { Query } from '../../foundation/screens/Query'
import { Busy } from '../../foundation/screens/Busy'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { convertToReadableTimeString, getDateString, isSameDay } from '../../foundation/values/time'
import type { CloudRecord } from '../../platform/platform'
import { bookSlot, type Booking } from './bookSlot'
import { counterPath } from './places'
import { capacityOf, liveTables, slotsOf, type ReservationSlot } from './slots'

const CLOCK = 10_000

/**
 * The type demands an entry for each outcome but 'booked', so a new outcome in `Booking` won't
 * compile until it has a message here.
 */
const problems: Record<Exclude<Booking, 'booked'>, [title: TextKey, problem: TextKey]> = {
  full: ['SLOT_UNAVAILABLE', 'THIS_SLOT_HAS_REACHED_MAXIMUM_AVAILABILITY_PLEASE_BOOK_ANOTHER_SLOT'],
  unreachable: ['ERROR', 'PLEASE_TRY_AGAIN'],
  refused: ['ERROR', 'PLEASE_TRY_AGAIN'],
  unknown: ['NOTICE', 'YOUR_SLOT_MAY_BE_RESERVED___'],
}

/** Today's slots at one outlet, with the places that are left. */
export class ReserveSlotsCtrl {
  readonly booking = new Busy()
  /** An outlet of another site is loaded first. */
  readonly outlet: Query<unknown>
  /**
   * In `counts`, undefined means that nothing has come yet and gives slots with `available: null`;
   * null means that there are no bookings, so the full capacity is free.
   */
  private readonly state = shallowReactive({
    now: new Date(),
    /** When the screen was opened, or when a new day began on it. */
    opened: new Date(),
    counts: undefined as CloudRecord | null | undefined,
    slot: '',
    tableId: null as string | null,
  })
  /** Computed once, since every tile reads the slots. */
  private readonly offered = computed(() => {
    const { counts, now, opened } = this.state
    const nameOf = (hour: number, minute: number) =>
      convertToReadableTimeString(hour, minute, this.use.build.state.timeFormat)
    return this.store ? slotsOf(this.store, counts, { opened, now }, nameOf) : []
  })
  /**
   * The state keeps just the slot's value, since the slot objects are rebuilt with new counts. If
   * 10:30 drops to 0 places, this becomes undefined, yet it finds the slot again should a place
   * come back.
   */
  private readonly chosen = computed(() =>
    this.timeOptions.find((slot) => slot.value === this.state.slot && isFree(slot)),
  )
  /**
   * Does nothing at first, so that `watchCounts` can call it before there is a watch.
   */
  private stopWatching = () => {}

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.reserve-slots'>,
  ) {
    const { actions, stores } = use
    const { life, params } = screen
    actions.record('access page', { page: 'Reserve Slots' })
    screen.onBack(() => this.back())
    this.outlet = new Query(use, life, async () => {
      const outlet = this.store ?? (await stores.retrieveStore(params.storeId))
      return outlet ?? Promise.reject(new Error('No such outlet'))
    })
    life.every(CLOCK, () => this.followClock())
    // The arrow function matters: `stopWatching` is replaced by each new watch, and passing its
    // present value would leave the later ones running.
    life.onEnd(() => this.stopWatching())
    this.watchCounts()
  }

  /** The day of all the slots. */
  get day(): Date {
    return this.state.opened
  }

  get store() {
    return this.use.stores.getStore(this.screen.params.storeId)
  }

  get minutes(): number {
    return slotMinutes(this.store)
  }

  /** The slots that haven't begun yet. */
  get timeOptions(): ReservationSlot[] {
    return this.offered.value
  }

  /** The chosen slot, unless it has filled up or begun. */
  get selectedSlot(): ReservationSlot | undefined {
    return this.chosen.value
  }

  get tables(): StoreTable[] {
    const { selectedSlot, store } = this
    return store && selectedSlot
      ? liveTables(store).filter(({ id }) => !selectedSlot.tableIdsBooked.includes(String(id)))
      : []
  }

  /** The chosen table. If there is only one, it counts as chosen. */
  get table(): StoreTable | undefined {
    const { store, tables } = this
    // Still taken from the free tables: if the single table is booked, the list is empty and this
    // gives undefined.
    if (store && liveTables(store).length === 1) return tables[0]
    return tables.find(({ id }) => String(id) === this.state.tableId)
  }

  selectSlot(slot: ReservationSlot): void {
    // The table is cleared because it may be booked in the new slot.
    if (isFree(slot)) Object.assign(this.state, { slot: slot.value, tableId: null })
  }

  async chooseTable(): Promise<void> {
    const choices = this.tables.map(({ id, name }) => ({ id: String(id), name }))
    const title = this.use.texts.t('TABLE')
    const chosen = this.state.tableId ? [this.state.tableId] : []
    const tableId = await chooseOne(this.use, this.screen.life, { title, choices, chosen })
    if (tableId) this.state.tableId = tableId
  }

  async proceedToReserve(): Promise<void> {
    // Timers stand still while the phone sleeps.
    this.followClock()
    // Read after the clock has moved, so a 10:30 slot chosen earlier is gone at 10:31 and nothing
    // is booked.
    const { selectedSlot, store, table, use } = this
    if (!selectedSlot || !store) return
    const place = {
      storeId: store.id,
      date: getDateString(this.day),
      slot: selectedSlot.value,
      ...(store.tableReservation && { tableId: table?.id }),
    }
    const outcome = await this.booking.run(() => bookSlot(use, place, capacityOf(store)))
    if (!outcome || this.screen.life.ended) return
    if (outcome !== 'booked') await use.notices.tellProblem(...problems[outcome])
    // Otherwise, going back would lead to a second booking.
    else await use.navigation.go('app.confirm-reserve', { storeId: store.id }, { replace: true })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  /** A new day has slots and bookings of its own. */
  private followClock(): void {
    const now = new Date()
    this.state.now = now
    if (isSameDay(now, this.day)) return
    // `opened` has to change before `watchCounts`, which takes the date of its path from it.
    // Undefined counts keep yesterday's bookings from being subtracted from today's places.
    Object.assign(this.state, { opened: now, counts: undefined, slot: '', tableId: null })
    this.watchCounts()
  }

  private watchCounts(): void {
    // The old watch ends first; otherwise counts of the previous day could still overwrite the new
    // ones.
    this.stopWatching()
    const { storeId } = this.screen.params
    const path = counterPath({ storeId: Number(storeId), date: getDateString(this.day) })
    this.stopWatching = this.use.platform.cloud.watch(path, (counts) => (this.state.counts = counts))
  }
}

/**
 * Before the first counts a slot may be chosen too; the transaction in `takePlace` checks the room
 * anyway.
 */
const isFree = ({ available }: ReservationSlot): boolean => available === null || available > 0
