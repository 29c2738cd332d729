/*
 * Drives the screen of a reservation that has been made: it shows when the slot is, opens scan and
 * go while it lasts, and deletes it on request. The slot isn't kept here. The getters read it from
 * the reservation service's reactive state, so store, table name, time and the check for a running
 * slot follow it. A clock in this object's own state moves that check along as time passes.
 * Without a slot at the start, the latest one is looked up, and if there is none, control goes on
 * to choosing one.
 */
import { shallowReactive } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { isSlotNow, slotMinutes } from '../../customer/ReservationService'
import { Query } from '../../foundation/screens/Query'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { convertToReadableTimeString, convertToTimeString, getDateString } from '../../foundation/values/time'
import { giveBackPlace } from './places'

const CLOCK = 5_000

/** The customer's reservation of today: when they may come, and what they do then. */
export class ConfirmReserveCtrl {
  readonly deleting = new Busy()
  readonly instructions: Query<string[]>
  private readonly state = shallowReactive({ now: new Date() })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.confirm-reserve'>,
  ) {
    const { actions } = use
    const { life } = screen
    actions.record('access page', { page: 'Confirm Reserve' })
    screen.onBack(() => this.back())
    life.every(CLOCK, () => (this.state.now = new Date()))
    this.instructions = new Query(use, life, () => this.readInstructions())
    if (!this.slot) void this.findSlot()
  }

  get slot() {
    return this.use.reservations.state.latestSlot
  }

  get time(): string {
    const { hour = 0, minute = 0 } = this.slot ?? {}
    return convertToReadableTimeString(hour, minute, this.use.build.state.timeFormat)
  }

  get tableName(): string {
    // Ids are compared as strings, so a table id 3 matches '3'. Without a match the name is empty.
    const table = this.store?.storeTables?.find(({ id }) => String(id) === String(this.slot?.tableId))
    return table?.name ?? ''
  }

  get minutes(): number {
    return slotMinutes(this.store)
  }

  get isSlotNow(): boolean {
    return !!this.slot && isSlotNow(this.slot, this.minutes, this.state.now)
  }

  get hasScanAndGo(): boolean {
    return !!this.use.buildings.getCurrentBuilding().hasScanAndGo
  }

  async goToScanAndGo(): Promise<void> {
    const { notices } = this.use
    // The last tick of the clock may be old, so the time is renewed before `isSlotNow` is asked.
    this.state.now = new Date()
    if (!this.isSlotNow) {
      void notices.tellProblem('NOTICE', 'YOU_CANNOT_ACCESS_SCAN_AND_GO_OUTSIDE_APPOINTMENT')
      return
    }
    const module = await fetchLate(this.use, () => import('../../outlets/openOutlets'))
    await module?.openOutlets(this.use, this.screen.life, ORDER_TYPE.scanAndGo)
  }

  /** Deletes the reservation. Others get the place only once the backend has deleted it. */
  async deleteReservationSlot(): Promise<void> {
    const { navigation, notices, platform, reservations, texts } = this.use
    // Held in a local variable, because the getter gives null once the reservation is deleted, and
    // the place below is still built from it.
    const { slot } = this
    if (!slot) return
    const question = texts.question('ARE_YOU_SURE_YOU_WANT_TO_DELETE_THIS_SLOT')
    const title = texts.title('DELETE_SLOT')
    await this.deleting.run(async () => {
      if (!(await notices.confirm(question, title, { no: 'CANCEL' }))) return
      try {
        await reservations.deleteReservationSlot(slot.id)
      } catch (refusal) {
        notices.tellFailure('DELETE_SLOT', refusal)
        // The place stays counted here. Giving it back while the reservation may still stand would
        // let somebody else book it as well.
        return
      }
      const { hour, minute, reservationDate, storeId } = slot
      // A missing id becomes NaN and null becomes 0. Neither is above 0, so `tableId` is left out
      // and the slot's number goes down; with an id, that table's entry is removed instead.
      const tableId = Number(slot.tableId)
      const place = {
        storeId,
        date: getDateString(new Date(reservationDate)),
        slot: convertToTimeString(hour, minute, 1),
        ...(tableId > 0 && { tableId }),
      }
      giveBackPlace(platform.cloud, place).catch(() => {})
      if (!this.screen.life.ended) await navigation.go('app.before-home')
    })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  /** If the app starts on this screen, the reservation isn't loaded yet. People without one go on to choose a slot. */
  private async findSlot(): Promise<void> {
    const { navigation, reservations } = this.use
    await reservations.getLatestReservationSlot().catch(() => {})
    const { storeId } = this.screen.params
    if (!this.slot && !this.screen.life.ended)
      await navigation.go('app.reserve-slots', { storeId }, { replace: true })
  }

  private get store() {
    return this.use.stores.getStore(this.slot?.storeId ?? this.screen.params.storeId)
  }

  private async readInstructions(): Promise<string[]> {
    const { appInstructions } = this.use
    // It rejects without a value when the site has no instructions.
    const all = await appInstructions
      .getAppInstructions('ConfirmReserve')
      .catch((refusal: unknown) => (refusal ? Promise.reject(refusal) : []))
    // The comparison is strict, so an instruction without this flag is dropped whether or not the
    // building has scan and go.
    return all
      .filter(({ alternateInstruction }) => alternateInstruction === this.hasScanAndGo)
      .map(({ message }) => message.replace('SLOT_TIME_IN_MIN', String(this.minutes)))
  }
}
