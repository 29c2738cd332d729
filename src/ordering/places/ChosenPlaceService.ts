import { shallowReactive } from 'vue'
import { NO_COLLECTION_POINT, type MeetingRoom, type Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import { basketPointId } from './basketPoint'

/** The collection point of the order that the customer is about to put together. */
export class ChosenPlaceService {
  readonly state = shallowReactive<{ meetingRoomId: string }>({
    /** `NO_COLLECTION_POINT`, `OWN_COUNTER`, or the id of one of the store's collection points as text. */
    meetingRoomId: NO_COLLECTION_POINT,
  })

  constructor(private readonly use: Services) {
    use.events.on('orderLeft', () => this.choose())
  }

  choose(meetingRoomId: string = NO_COLLECTION_POINT): void {
    this.state.meetingRoomId = meetingRoomId
  }

  /** Chooses the collection point that a basket counts on before anybody is asked; null for the store's own counter. */
  chooseForBasket(store: Store): MeetingRoom | null {
    const choice = {
      orderType: this.use.orderType.getOrderType(),
      buildingId: this.use.buildings.getBuildingId(),
      chosenId: this.state.meetingRoomId,
      chance: Math.random(),
    }
    const id = basketPointId(store, choice)
    this.choose(id)
    return store.meetingRooms.find((room) => idFilterComparator(room.id, id)) ?? null
  }
}
