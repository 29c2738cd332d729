/*
 * Describes, as plain data, the requests people can make and the form fields of each. The helpers
 * build the recurring fields, and offered() assembles a service from them. ConciergeBasketCtrl
 * stores the entries under the keys of these fields, and conciergeMessage walks the same details
 * to write the request, so the order here is the order of its lines.
 */
import taxi from '@lobehub/fluent-emoji-3d/assets/1f695.webp'
import plate from '@lobehub/fluent-emoji-3d/assets/1f37d-fe0f.webp'
import house from '@lobehub/fluent-emoji-3d/assets/1f3e0.webp'
import tickets from '@lobehub/fluent-emoji-3d/assets/1f39f-fe0f.webp'
import gift from '@lobehub/fluent-emoji-3d/assets/1f381.webp'
import speech from '@lobehub/fluent-emoji-3d/assets/1f4ac.webp'
import type { TextKey } from '../../foundation/texts/keys'

/** A kind of request that people can make of the site's concierge. */
export interface ConciergeServiceData {
  id: number
  name: TextKey
  imageFilePath: string
  /** True: the service is offered. */
  isActive: boolean
  /** The fields of its form. */
  details: readonly ConciergeServiceDetail[]
}

export interface ConciergeServiceDetail {
  name: TextKey
  /**
   * The type also decides how conciergeMessage writes the value. A DROPDOWN value is translated as
   * a text key, a TOGGLE gives YES or no line, and DATE_TIME has its T replaced by a space. The
   * others appear as trimmed text.
   */
  type: 'DROPDOWN' | 'DATE_TIME' | 'DATE' | 'TOGGLE' | 'TEXTAREA' | 'input' | 'input-number'
  /** The name under which the form holds what was entered. */
  key: string
  /**
   * Text keys, not translated words. The form stores the chosen key, and it is translated when
   * shown or written into the message.
   */
  values?: readonly TextKey[]
  /** A second choice that a toggle brings up. */
  more?: { name: TextKey; key: string; values: readonly TextKey[] }
}

/**
 * Takes the values as trailing arguments: choice('PURPOSE', 'purpose', 'BUSINESS', 'LEISURE')
 * gives a dropdown with two values.
 */
const choice = (name: TextKey, key: string, ...values: TextKey[]): ConciergeServiceDetail => ({
  name,
  type: 'DROPDOWN',
  key,
  values,
})
const purpose = choice('PURPOSE', 'purpose', 'BUSINESS', 'LEISURE')
/**
 * Shares the label DATE with the field below but has its own key, so the two entries stay apart.
 */
const time: ConciergeServiceDetail = { name: 'DATE', type: 'DATE_TIME', key: 'time' }
const date: ConciergeServiceDetail = { name: 'DATE', type: 'DATE', key: 'date' }
const comments: ConciergeServiceDetail = { name: 'COMMENTS', type: 'TEXTAREA', key: 'comments' }

/**
 * Appends the comments field last, so callers don't pass it. Service 6, given purpose and date,
 * ends up with three fields.
 */
const offered = (
  id: number,
  name: TextKey,
  imageFilePath: string,
  ...details: ConciergeServiceDetail[]
): ConciergeServiceData => ({ id, name, imageFilePath, isActive: true, details: [...details, comments] })

/**
 * Within one service the keys must differ, since entries are held in a flat record and two fields
 * with one key would overwrite each other. conciergeMessage.test.ts takes the first entry as the
 * travel service.
 */
export const conciergeCatalogue: readonly ConciergeServiceData[] = [
  offered(
    1,
    'TRAVEL',
    taxi,
    purpose,
    choice('TRANSPORT_TYPE', 'transportType', 'FLIGHT', 'TRAIN', 'HIRE_CAR', 'FERRY', 'OTHER'),
    time,
    {
      name: 'ACCOMMODATION_REQUIRED',
      type: 'TOGGLE',
      key: 'accommodationRequired',
      more: {
        name: 'ACCOMMODATION_TYPE',
        key: 'accommodationType',
        values: ['HOTEL', 'B&B', 'AIRBNB', 'OTHER'],
      },
    },
  ),
  offered(
    2,
    'RESTAURANTS',
    plate,
    purpose,
    choice('TYPE', 'type', 'HIGH_END', 'COMFORT', 'LOCAL', 'ETC'),
    time,
    { name: 'SPEND_PER_HEADING', type: 'input-number', key: 'spendPerHeading' },
    choice('CUISINE_TYPE', 'cuisineType', 'INDIAN', 'ITALIAN', 'SPANISH', 'ASIAN', 'ETC'),
    { name: 'LOCATION', type: 'input', key: 'location' },
    { name: 'GUEST_COUNT', type: 'input-number', key: 'numberOfGuests' },
    { name: 'DIETARY_NEEDS', type: 'input', key: 'dietaryNeeds' },
  ),
  offered(
    3,
    'HOME_SERVICES',
    house,
    choice('PURPOSE', 'purpose', 'PLUMBER', 'ELECTRICIAN', 'PAINTER', 'GARDENER'),
    choice('JOB_TYPE', 'transportType', 'REPAIR', 'SERVICE', 'ETC'),
    time,
    { name: 'URGENT', type: 'TOGGLE', key: 'urgent' },
  ),
  offered(
    4,
    'TICKETS',
    tickets,
    purpose,
    choice('TYPE', 'type', 'MUSICAL', 'THEATRE', 'CONCERT', 'SPORTS', 'ETC'),
    time,
  ),
  offered(
    5,
    'GIFTING',
    gift,
    purpose,
    choice('REASON', 'reason', 'BIRTHDAY', 'ANNIVERSARY', 'CELEBRATION', 'ETC'),
    date,
  ),
  offered(6, 'OTHER', speech, purpose, date),
]

/**
 * Merges the record type into the interface that the routes module declares. It exists for the
 * type checker only and adds nothing at run time.
 */
declare module '../../foundation/navigation/routes' {
  interface RouteRecords {
    ConciergeService: ConciergeServiceData
  }
}
