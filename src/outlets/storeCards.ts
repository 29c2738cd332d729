import type { PrepTimeSlot, Store } from '../catalogue/records/store'
import type { StoreOpenDetails } from '../catalogue/times/openState'
import type { OpeningHoursDay } from '../catalogue/times/weekTable'
import { uniqueArray } from '../foundation/values/lists'
import type { TextKey } from '../foundation/texts/keys'
import { getDateString } from '../foundation/values/time'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { delivers, isScanOnly, listedCollectionPoints, unstaffedKind, type UnstaffedKind } from './storeKinds'

type OfStore = Pick<
  Store,
  | 'id'
  | 'storeOptionalResources'
  | 'ordinality'
  | 'selecta'
  | 'amazonJwo'
  | 'deligoTag'
  | 'aifiId'
  | 'aifiPreauthAmount'
  | 'jwoPreauthAmount'
  | 'deligoPreauthAmount'
>

/** A store, or one of its collection points, as a list shows it. */
export interface StoreCard extends OfStore {
  name: string
  description: string
  /** File below `<imgUrl>/stores/`; empty when the store has none. */
  backgroundImageFilename: string
  /** Today's short name, then its opening hours. Empty when nothing is known of today. */
  openingHours: string[]
  label: UnstaffedKind | 'VIEW_ONLY' | 'PICKUP_AND_DELIVERY' | 'SCAN' | ''
  /** Number with one decimal; empty without a rating. */
  rating: string
  hasOfficeCollection: boolean
  hasScanAndGo: boolean
  /** True: the store can be shown apart from those that take orders. */
  hasViewOnly: boolean
  aifiEnabled: boolean
  country: string | null
  currency: string | null
  latitude: number | null
  longitude: number | null
  isStoreOpen: boolean
  /** When the store opens again. Only on closed cards. */
  reOpenTime: string
  /** The expected wait; null on the cards of collection points. */
  slot: PrepTimeSlot | null
  /** The id of the collection point. Only on its own card. */
  meetingRoomId?: string
}

/** What a card shows beside the store's record. */
export interface CardOptions {
  orderType: number
  now: Date
  week: readonly OpeningHoursDay[]
  opening: StoreOpenDetails
  slot: PrepTimeSlot | null
  translate: (key: TextKey) => string
}

/** One card, or one for each collection point that the store lists by itself. */
export function buildCards(store: Store, options: CardOptions): StoreCard[] {
  const card = cardOf(store, options)
  const points = listedCollectionPoints(store, options.orderType, options.translate)
  if (!points) return [{ ...card, label: labelOf(store, options.orderType), slot: options.slot }]
  return points.map(({ meetingRoomId, name }) => ({
    ...card,
    name: `${store.name}: ${name}`,
    hasViewOnly: false,
    meetingRoomId,
  }))
}

const cateringPictures: readonly number[] = [ORDER_TYPE.hospitality, ORDER_TYPE.scheduledHospitality]

function cardOf(store: Store, { orderType, now, week, opening, translate }: CardOptions): StoreCard {
  const catering = cateringPictures.includes(orderType)
  const picture = catering ? store.hospitalityImageFilename : store.secondaryImageFilename
  const rating = store.rating ?? 0
  return {
    id: store.id,
    name: store.name,
    description: store.description ?? '',
    backgroundImageFilename: picture ?? '',
    storeOptionalResources: store.storeOptionalResources,
    openingHours: hoursOfToday(week, now, translate),
    label: '',
    rating: rating > 0 ? rating.toFixed(1) : '',
    hasOfficeCollection: !!store.hasOfficeCollection,
    hasScanAndGo: !!store.hasScanAndGo,
    hasViewOnly: !!store.hasViewOnly,
    selecta: store.selecta,
    aifiId: store.aifiId,
    aifiEnabled: !!store.aifiEnabled,
    amazonJwo: store.amazonJwo,
    deligoTag: store.deligoTag,
    aifiPreauthAmount: store.aifiPreauthAmount || 100,
    jwoPreauthAmount: store.jwoPreauthAmount || 100,
    deligoPreauthAmount: store.deligoPreauthAmount || 100,
    country: store.country ?? null,
    currency: store.currency ?? null,
    ordinality: store.ordinality,
    latitude: store.latitude ?? null,
    longitude: store.longitude ?? null,
    isStoreOpen: opening.isOpen,
    reOpenTime: opening.isOpen ? '' : opening.reOpenTime,
    slot: null,
  }
}

function labelOf(store: Store, orderType: number): StoreCard['label'] {
  const unstaffed = unstaffedKind(store)
  if (unstaffed) return unstaffed
  if (orderType === ORDER_TYPE.scanAndGo) return ''
  if (store.hasViewOnly) return 'VIEW_ONLY'
  if (store.hasOfficeCollection && delivers(store)) return 'PICKUP_AND_DELIVERY'
  return orderType === ORDER_TYPE.orderAhead && isScanOnly(store) ? 'SCAN' : ''
}

const shortDays = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'] as const

function hoursOfToday(
  week: readonly OpeningHoursDay[],
  now: Date,
  translate: CardOptions['translate'],
): string[] {
  const today = week.find(({ dayId }) => dayId === now.getDay())
  if (!today) return []
  const date = getDateString(now)
  const { periods } = today.holidayPeriod?.find((holiday) => holiday.date === date) ?? today
  return [translate(shortDays[now.getDay()]!), ...uniqueArray(periods)]
}
