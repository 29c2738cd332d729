import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { aNumber, aText, listOf, byId, type Reader } from '../../foundation/values/reader'
import { NO_COLLECTION_POINT, OWN_COUNTER } from '../records/collectionPoints'

interface MenuPlaces {
  /** Subcategories that a meeting room may order from, by room. */
  subcategoriesByRoom: Readonly<Record<string, readonly number[]>>
  /** Names of collection points by subcategory. */
  collectionPoints: Readonly<Record<string, string>>
}

/** Places to which parts of a menu can be ordered, and where they are collected. */
export class MenuPlacesService {
  private readonly state = shallowReactive<MenuPlaces>({ subcategoriesByRoom: {}, collectionPoints: {} })

  constructor(private readonly use: Services) {}

  async fetchMeetingRoomRestrictions(storeId: number): Promise<void> {
    const reply = await this.ask('/menu/MeetingRoomMenuSubcategories', storeId, listOf(aNumber))
    this.state.subcategoriesByRoom = { ...this.state.subcategoriesByRoom, ...reply }
  }

  /** Subcategories that a room may order from; empty: all. */
  subcategoriesOfRoom(meetingRoomId: number | string | null | undefined): readonly number[] {
    const isRoom = meetingRoomId && !notARoom.includes(String(meetingRoomId))
    return (isRoom && this.state.subcategoriesByRoom[meetingRoomId]) || []
  }

  isMeetingRoomMenuRestricted(meetingRoomId: number | string | null | undefined): boolean {
    return this.subcategoriesOfRoom(meetingRoomId).length > 0
  }

  async fetchMenuSubcategoryCollectionPoints(storeId: number): Promise<true> {
    const reply = await this.ask('/menu/subcategoryCollectionPoints', storeId, aText)
    this.state.collectionPoints = { ...this.state.collectionPoints, ...reply }
    return true
  }

  getSubcategoryCollectionPointName(subcategoryId: number): string {
    return this.state.collectionPoints[subcategoryId] ?? ''
  }

  reset(): void {
    Object.assign(this.state, { subcategoriesByRoom: {}, collectionPoints: {} })
  }

  private async ask<Entry>(
    path: string,
    storeId: number,
    entry: Reader<Entry>,
  ): Promise<Record<string, Entry>> {
    const reply = await this.use.accountBackend.cached(`${path}?storeId=${storeId}`, byId(entry))
    return reply ?? Promise.reject('no answer')
  }
}

const notARoom = [OWN_COUNTER, NO_COLLECTION_POINT]
