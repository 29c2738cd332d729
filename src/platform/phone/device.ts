import { Device } from '@capacitor/device'
import { onFirstUse } from '../onFirstUse'
import type { DeviceAbility } from '../platform'
import { within } from '../within'

/** Milliseconds. Every request waits for it. */
const PATIENCE = 2_000

const names = { ios: 'iOS', android: 'Android', mac: 'macOS', windows: 'Windows', unknown: null }

/** Each request names the phone, which is asked once. Phones keep their serial numbers to themselves. */
export function phoneDevice(): DeviceAbility {
  // An iPhone tells its pages only the languages that the app's project names.
  let { language } = navigator
  Device.getLanguageTag().then(
    ({ value }) => (language = value),
    () => {},
  )
  return {
    info: onFirstUse(() => within(PATIENCE, ask()).catch(() => null)),
    language: () => language,
  }
}

async function ask() {
  const [{ identifier }, { model, operatingSystem, osVersion }] = await Promise.all([
    Device.getId(),
    Device.getInfo(),
  ])
  return { platform: names[operatingSystem], version: osVersion, model, serial: null, uuid: identifier }
}
