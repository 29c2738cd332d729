import { shallowReactive, watch } from 'vue'
import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { OrderDraft, RedspotLockerReservation } from '../request/orderDraft'
import { slotAt } from './slotAt'

interface LockerScreen {
  readonly store: Store
  /** Reactive. The time slot of the order's locker is found here. */
  readonly order: Pick<OrderDraft, 'place' | 'time'>
}

/** What a locker says to an order. */
interface Answer {
  free: number
  /** True: the locker has no times at which it takes orders. */
  hasNoSlots?: boolean
}

/** Sees to it that the order finds a free door, whenever its time, its place or its size changes. */
export class LockerCtrl {
  readonly state = shallowReactive({
    /** Doors that are left at the order's time. */
    free: 0,
    isAsking: false,
    isFull: false,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: LockerScreen,
  ) {
    const { order } = screen
    const about = () => [order.time, order.place.point, order.place.locker, use.cart.state.lines]
    life.onEnd(watch(about, () => void this.check(), { immediate: true }))
    life.onEnd(use.platform.network.onChange((online) => online && this.state.isFull && void this.check()))
  }

  private async check(): Promise<void> {
    const isAwaited = this.life.ask('locker')
    const asked = this.ask()
    Object.assign(this.state, { free: 0, isAsking: asked !== null, isFull: false })
    const answer = await asked?.catch((): Answer => ({ free: 0 }))
    if (!answer || !isAwaited()) return
    const isFull = answer.free <= 0
    Object.assign(this.state, { free: answer.free, isAsking: false, isFull })
    if (isFull) this.tellFull(answer)
  }

  /** Asks about the locker. Null: the order lies in none, or nobody knows when. */
  private ask(): Promise<Answer> | null {
    const { place, time } = this.screen.order
    if (time === null) return null
    if (place.locker) return this.keepSlot(place.locker, new Date(time))
    return place.point?.roomType === 'penguin_locker_station' ? this.askStation(new Date(time)) : null
  }

  private async askStation(time: Date): Promise<Answer> {
    const { cart, penguinLockers } = this.use
    const { id: meetingRoomId, penguinStationId } = this.screen.order.place.point!
    const question = { lines: cart.state.lines, time, penguinStationId, meetingRoomId }
    return { free: (await penguinLockers.checkSpace(question)) ? 1 : 0 }
  }

  private async keepSlot(locker: RedspotLockerReservation, time: Date): Promise<Answer> {
    const { buildings, redspot } = this.use
    const { id: storeId } = this.screen.store
    const { slots } = await redspot.retrieveLockerInfo(storeId, buildings.getBuildingId())
    const slot = slotAt(slots, time)
    locker.redspotTimeSlotId = slot?.id ?? null
    if (!slot) return { free: 0, hasNoSlots: !slots.length }
    return { free: await redspot.retrieveRemainingCount(storeId, locker.redspotLockerId, slot.id, time) }
  }

  private tellFull({ hasNoSlots }: Answer): void {
    const { notices, texts } = this.use
    const [title, advice] = hasNoSlots
      ? (['NO_LOCKER_TIME_SLOTS_AVAILABLE', 'PLEASE_CHOOSE_A_DIFFERENT_COLLECTION_POINT'] as const)
      : (['LOCKER_NOT_AVAILABLE', 'PLEASE_CHOOSE_A_DIFFERENT_COLLECTION_POINT_OR_TIME'] as const)
    void notices.alert(texts.t(advice), texts.title(title))
  }
}
