import { shallowReactive } from 'vue'
import { isGranted } from '../foundation/permission'
import type { Services } from '../foundation/services'
import { DEFAULT_POSITION } from '../foundation/settings/location'
import type { PermissionStatus, Position } from '../platform/platform'

/** The last known place of the phone. Screens that need a fresh one ask the phone and store the answer here. */
export class GeolocationService {
  private readonly state = shallowReactive<Position>({ ...DEFAULT_POSITION })
  private readonly found = new Map<string, Position>()

  constructor(private readonly use: Services) {}

  /** True until the phone's place is known. Nothing is offered or sorted by the default place. */
  get defaultLocationFallback(): boolean {
    const { latitude, longitude } = this.state
    return latitude === DEFAULT_POSITION.latitude || longitude === DEFAULT_POSITION.longitude
  }

  /** Resolves when the app may use the place. Rejects with what is missing, or with the phone's error. */
  async isGeolocationEnabled(): Promise<'locationAuthorised'> {
    await this.isGeolocationEnabledNative()
    const status = await this.getLocationAuthorizationStatus()
    return isGranted(status) ? 'locationAuthorised' : Promise.reject('locationNotAuthorised')
  }

  /** Whether the location services of the phone are on at all. */
  async isGeolocationEnabledNative(): Promise<'locationEnabled'> {
    const enabled = await this.use.platform.location.isEnabled()
    return enabled ? 'locationEnabled' : Promise.reject('locationDisabled')
  }

  getLocationAuthorizationStatus(): Promise<PermissionStatus> {
    return this.use.platform.location.permission()
  }

  requestLocationAuthorization(): Promise<PermissionStatus> {
    return this.use.platform.location.requestPermission()
  }

  get position(): Position {
    return { ...this.state }
  }

  getCurrentLatitude(): number {
    return this.state.latitude
  }

  getCurrentLongitude(): number {
    return this.state.longitude
  }

  setCurrentLatitude(latitude: number): void {
    this.state.latitude = latitude
  }

  setCurrentLongitude(longitude: number): void {
    this.state.longitude = longitude
  }

  setCurrentPosition(latitude: number, longitude: number): void {
    Object.assign(this.state, { latitude, longitude })
  }

  /** Finds where an address is, asking once for each text. */
  async geocode(address: string): Promise<Position> {
    const position = this.found.get(address) ?? (await this.use.platform.geocoder.find(address))
    this.found.set(address, position)
    return position
  }

  reverseGeocode<Reply>(): Promise<Reply> {
    return this.use.http.post<Reply>(`${this.use.build.getServerUrl()}/location/reverseGeocode`, {
      ...this.state,
    })
  }
}
