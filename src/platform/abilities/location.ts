/** How far the person lets the app use something of the phone. Only the first two allow it. */
export type PermissionStatus =
  | 'GRANTED'
  | 'GRANTED_WHEN_IN_USE'
  | 'NOT_REQUESTED'
  | 'DENIED_ONCE'
  | 'DENIED_ALWAYS'
  | 'RESTRICTED'

/** Degrees. */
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
