import type { MapArea } from './maps'

/** How far the person lets the app use something of the phone. Only the first two allow it. */
export type PermissionStatus =
  | 'GRANTED'
  | 'GRANTED_WHEN_IN_USE'
  | 'NOT_REQUESTED'
  | 'DENIED_ONCE'
  | 'DENIED_ALWAYS'
  | 'RESTRICTED'

/** In degrees. */
export interface Position {
  latitude: number
  longitude: number
}

export interface LocationAbility {
  /** The location services of the phone are on, whether or not this app may use them. */
  isEnabled(): Promise<boolean>
  permission(): Promise<PermissionStatus>
  /** Asks the person for use while the app is open. */
  requestPermission(): Promise<PermissionStatus>
  /** Milliseconds. A position up to `maximumAge` old will do. */
  position(wanted: {
    maximumAge: number
    timeout?: number
    highAccuracy?: boolean
  }): Promise<Position | 'denied' | 'unavailable'>
}

/** Rejects with the map service's status, such as `ZERO_RESULTS`. */
export interface Geocoder {
  /** Where an address is. Rejects when it finds nothing. */
  find(address: string): Promise<Position>
  /** Null where the map service knows no address. */
  addressAt(position: Position): Promise<FoundAddress | null>
  /** Addresses that fit what has been typed so far, those in `area` first. */
  suggest(text: string, area: MapArea): Promise<SuggestedPlace[]>
}

export interface FoundAddress {
  /** One line; commas separate its parts. */
  formattedAddress: string
  /** Empty when the map service knows none. */
  postcode: string
}

export interface SuggestedPlace {
  text: string
  find(): Promise<FoundPlace>
}

export interface FoundPlace extends FoundAddress {
  name: string
  position: Position | null
  /** What a map should show of it. */
  area: MapArea | null
}
