import { isGranted } from '../foundation/permission'
import type { Services } from '../foundation/services'
import type { Position } from '../platform/platform'

type Uses = Pick<Services, 'geolocation' | 'notices' | 'platform' | 'texts'>
type Phone = Pick<Uses, 'geolocation' | 'platform'>

/** Finding the phone may take a while indoors; where it was ten minutes ago will do. */
const wanted = { highAccuracy: false, maximumAge: 600_000, timeout: 30_000 }

const reason = ({ texts }: Uses) => texts.t('PLEASE_ENABLE_LOCATION_SERVICES___')
const tellDenied = (use: Uses) => use.notices.alert(reason(use), use.texts.t('LOCATION_ACCESS_DENIED'))

/**
 * Finds out where the phone is and lets `geolocation` know, after asking the person for whatever it takes. False when
 * the place can't be had: the person has been told, or shown the settings. The search may take half a minute, so nobody
 * is told who doesn't wait any more (`isWanted`).
 */
export async function findPlace(use: Uses, isWanted = () => true): Promise<boolean> {
  if (!(await isOn(use)) || !(await mayUsePlace(use))) return false
  if (await findPlaceQuietly(use)) return true
  if (isWanted()) void use.notices.alert(reason(use), use.texts.t('ERROR_WHILE_GETTING_LOCATION'))
  return false
}

/** Finds the phone only when nobody has to be asked for it. */
export async function findPlaceIfAllowed(use: Phone): Promise<boolean> {
  const allowed = await use.geolocation.isGeolocationEnabled().catch(() => null)
  return !!allowed && findPlaceQuietly(use)
}

/** The phone's last known place, or the one found now. Null when the app may not look for it, or can't find it. */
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

async function isOn(use: Uses): Promise<boolean> {
  const { geolocation, platform } = use
  if (await geolocation.isGeolocationEnabledNative().catch(() => false)) return true
  const { openSettings } = platform.system
  if (openSettings) openSettings('location')
  else void tellDenied(use)
  return false
}

async function mayUsePlace(use: Uses): Promise<boolean> {
  const { geolocation } = use
  try {
    let status = await geolocation.getLocationAuthorizationStatus()
    if (status === 'NOT_REQUESTED') status = await geolocation.requestLocationAuthorization()
    if (isGranted(status)) return true
    void offerSettings(use)
  } catch {
    void tellDenied(use)
  }
  return false
}

async function offerSettings(use: Uses): Promise<void> {
  const { platform, texts } = use
  const { openSettings } = platform.system
  if (!openSettings) {
    await tellDenied(use)
    return
  }
  const goes = await platform.dialogs.alert({
    title: texts.t('LOCATION_ACCESS_DENIED'),
    message: reason(use),
    buttons: [
      { text: texts.t('CANCEL'), answer: false, role: 'cancel' },
      { text: texts.t('GO_TO_SETTINGS'), answer: true },
    ],
  })
  if (goes) openSettings('app')
}
