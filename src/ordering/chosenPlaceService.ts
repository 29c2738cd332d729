import { shallowReactive } from 'vue'
import { NO_COLLECTION_POINT } from '../catalogue/records/store'
import type { Services } from '../foundation/services'

/** The collection point of the order that the customer is about to put together. */
export class ChosenPlaceService {
  readonly state = shallowReactive<{ meetingRoomId: string }>({
    /** `NO_COLLECTION_POINT`, `OWN_COUNTER`, or the id of one of the store's collection points as text. */
    meetingRoomId: NO_COLLECTION_POINT,
  })

  constructor(use: Pick<Services, 'events'>) {
    use.events.on('orderLeft', () => this.choose())
  }

  choose(meetingRoomId: string = NO_COLLECTION_POINT): void {
    this.state.meetingRoomId = meetingRoomId
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly chosenPlace: ChosenPlaceService
  }
}
