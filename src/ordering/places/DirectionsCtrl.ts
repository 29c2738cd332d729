import { shallowReactive, watch } from 'vue'
import type { MeetingRoom, Store } from '../../catalogue/records/store'
import type { WaypointStep } from '../../catalogue/stores/StoreDetailsService'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { whenIdle } from '../../foundation/whenIdle'

/** How people find the place of their order. */
export class DirectionsCtrl {
  readonly state = shallowReactive({
    steps: [] as readonly WaypointStep[],
    /** True until it is known whether there are any. */
    isLoading: true,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly store: Store,
    /** The collection point; null: the store itself. */
    private readonly point: () => MeetingRoom | null,
  ) {
    life.onEnd(
      watch(
        () => point()?.id,
        () => {
          // What is known stands there from the start. Questions about who pays go before a new one.
          if (use.storeDetails.hasAskedWaypoints(this.place)) void this.load()
          else whenIdle(() => void this.load())
        },
        { immediate: true },
      ),
    )
  }

  /** A sign of the place; empty where it has none. */
  get icon(): string {
    const { images, partner } = this.use
    const icon = this.point()?.iconFilename || this.store.defaultMeetingRoomIconFilename
    return icon && `${images.imgUrl}/meeting-room-icons/${partner.load()?.imageHostPath}/${icon}`
  }

  async show(): Promise<void> {
    const directions = { storeName: this.store.name, steps: this.state.steps }
    await openLate(this.use, this.life, () => import('./DirectionsSheet.vue'), directions)
  }

  private get place() {
    return { storeId: this.store.id, meetingRoomId: this.point()?.id }
  }

  private async load(): Promise<void> {
    const isAwaited = this.life.ask('directions')
    this.state.steps = []
    // Directions to the store would lead past the place that its menu names.
    const isKnown = !this.store.preDecidedCollectionPoint || this.place.meetingRoomId
    const directions = isKnown ? await this.use.storeDetails.getWaypoints(this.place).catch(() => null) : null
    if (isAwaited()) Object.assign(this.state, { steps: directions?.steps ?? [], isLoading: false })
  }
}
