import { isGranted } from '../foundation/permission'
import type { Services } from '../foundation/services'
import type { Position } from '../platform/platform'

/** Indoors, finding the phone takes long, and its place of ten minutes ago is good enough. */
const wanted = { highAccuracy: false, maximumAge: 600_000, timeout: 30_000 }

const reason = ({ texts }: Services) => texts.t('PLEASE_ENABLE_LOCATION_SERVICES___')
const tellDenied = (use: Services) => use.notices.alert(reason(use), use.texts.t('LOCATION_ACCESS_DENIED'))

/**
 * Finds the phone and stores its place in `geolocation`. People are asked for permission if need be. False: there is no
 * place, and they were told why or shown the settings. The search can take half a minute; if `isWanted` says no by
 * then, no alert comes.
 */
export async function findPlace(use: Services, isWanted = () => true): Promise<boolean> {
  if (!(await isOn(use)) || !(await mayUsePlace(use))) return false
  if (await findPlaceQuietly(use)) return true
  if (isWanted()) void use.notices.alert(reason(use), use.texts.t('ERROR_WHILE_GETTING_LOCATION'))
  return false
}

/** Like `findPlace`, but only where the permission is there already, and without any alert. */
export async function findPlaceIfAllowed(use: Services): Promise<boolean> {
  const allowed = await use.geolocation.isGeolocationEnabled().catch(() => null)
  return !!allowed && findPlaceQuietly(use)
}

/** The phone's last known place, or the one found now. Null when the app may not look for it, or can't find it. */
export async function placeOfPhone(use: Services, patience?: number): Promise<Position | null> {
  const { geolocation } = use
  const allowed = await geolocation.isGeolocationEnabled().catch(() => null)
  if (!allowed) return null
  if (geolocation.defaultLocationFallback && !(await findPlaceQuietly(use, patience))) return null
  return geolocation.position
}

async function findPlaceQuietly(
  { geolocation, platform }: Services,
  timeout = wanted.timeout,
): Promise<boolean> {
  const place = await platform.location.position({ ...wanted, timeout }).catch(() => null)
  if (!place || typeof place === 'string') return false
  geolocation.setCurrentPosition(place.latitude, place.longitude)
  return true
}

async function isOn(use: Services): Promise<boolean> {
  const { geolocation, platform } = use
  if (await geolocation.isGeolocationEnabledNative().catch(() => false)) return true
  const { openSettings } = platform.system
  if (openSettings) openSettings('location')
  else void tellDenied(use)
  return false
}

async function mayUsePlace(use: Services): Promise<boolean> {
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

async function offerSettings(use: Services): Promise<void> {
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
