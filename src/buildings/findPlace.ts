import { isGranted } from '../foundation/permission'
import type { Services } from '../foundation/services'
import { capitalizeFirstLetter } from '../foundation/values/text'
import type { Position } from '../platform/platform'

type Uses = Pick<Services, 'geolocation' | 'notices' | 'platform' | 'texts'>
type Phone = Pick<Uses, 'geolocation' | 'platform'>

/** Finding the phone may take a while indoors; where it was ten minutes ago will do. */
const wanted = { highAccuracy: false, maximumAge: 600_000, timeout: 30_000 }

const REASON = 'Please enable location services to automatically be checked into your location'
const DENIED = 'Location access denied'

/**
 * Finds out where the phone is and lets `geolocation` know, after asking the person for whatever it takes. False when
 * it can't be had: the person has been told, or shown the settings. Finding it may take half a minute: nobody is told
 * who doesn't wait any more (`isWanted`).
 */
export async function findPlace(use: Uses, isWanted = () => true): Promise<boolean> {
  if (!(await isOn(use)) || !(await mayUsePlace(use))) return false
  if (await findPlaceQuietly(use)) return true
  if (isWanted()) void use.notices.alert(REASON, 'Error while getting location')
  return false
}

/** For a screen that offers something by the place only when nobody has to be asked for it. */
export async function findPlaceIfAllowed(use: Phone): Promise<boolean> {
  const allowed = await use.geolocation.isGeolocationEnabled().catch(() => null)
  return !!allowed && findPlaceQuietly(use)
}

/** Where the phone was last; found now when nobody knows that. Null when the app may not, or can't. */
export async function placeOfPhone(use: Phone, patience?: number): Promise<Position | null> {
  const { geolocation } = use
  const allowed = await geolocation.isGeolocationEnabled().catch(() => null)
  if (!allowed) return null
  if (geolocation.defaultLocationFallback && !(await findPlaceQuietly(use, patience))) return null
  return geolocation.position
}

async function findPlaceQuietly(
  { geolocation, platform }: Phone,
  timeout = wanted.timeout,
): Promise<boolean> {
  const place = await platform.location.position({ ...wanted, timeout }).catch(() => null)
  if (!place || typeof place === 'string') return false
  geolocation.setCurrentPosition(place.latitude, place.longitude)
  return true
}

async function isOn({ geolocation, notices, platform }: Uses): Promise<boolean> {
  if (await geolocation.isGeolocationEnabledNative().catch(() => false)) return true
  const { openSettings } = platform.system
  if (openSettings) openSettings('location')
  else void notices.alert(REASON, DENIED)
  return false
}

async function mayUsePlace(use: Uses): Promise<boolean> {
  const { geolocation, notices } = use
  try {
    let status = await geolocation.getLocationAuthorizationStatus()
    if (status === 'NOT_REQUESTED') status = await geolocation.requestLocationAuthorization()
    if (isGranted(status)) return true
    void offerSettings(use)
  } catch {
    void notices.alert(REASON, DENIED)
  }
  return false
}

async function offerSettings({ notices, platform, texts }: Uses): Promise<void> {
  const { openSettings } = platform.system
  if (!openSettings) {
    await notices.alert(REASON, DENIED)
    return
  }
  const goes = await platform.dialogs.alert({
    title: DENIED,
    message: REASON,
    buttons: [
      { text: texts.t('CANCEL'), answer: false, role: 'cancel' },
      { text: capitalizeFirstLetter('Go to Settings'), answer: true },
    ],
  })
  if (goes) openSettings('app')
}
