/*
 * Puts together the one object through which the app reaches a browser's abilities. The caller
 * brings those that depend on the build, such as cards and maps, and they are passed on as they
 * are; the rest are made here. Some parts work together: the disk relies on the lifecycle, and a
 * played phone shares the dialogs with the app.
 */
import type { Platform } from '../platform'
import { ionicBackButton } from './backButton'
import { browserBrightness } from './brightness'
import { browserCamera } from './camera'
import { browserDevice } from './device'
import { browserDialogs } from './dialogs'
import { browserDisk } from './disk'
import { browserDocuments } from './documents'
import { browserErrors } from './errors'
import { noHealthRecord } from './health'
import { browserHttp } from './http'
import { browserKeyboard } from './keyboard'
import { pageLifecycle } from './lifecycle'
import { addressLinks } from './links'
import { browserLocation } from './location'
import { browserNetwork } from './network'
import { noPhoneAccounts } from './phoneAccounts'
import { noPhone, playedPhone } from './playedPhone'
import { noPush } from './push'
import { noReview } from './review'
import { browserSystem } from './system'
import { browserTabs, type AskForTap } from './tabs'
import { browserWindows } from './windows'

/** The abilities of a browser. Those that only a phone has say that they aren't there. */
export function browserPlatform({
  captcha,
  cards,
  cardVault,
  cloud,
  frames,
  geocoder,
  maps,
  playedBy,
  askForTap,
}: Pick<Platform, 'captcha' | 'cards' | 'cardVault' | 'cloud' | 'frames' | 'geocoder' | 'maps'> & {
  /** The demonstration's backend; null: the build plays no phones. */
  playedBy: string | null
  askForTap: AskForTap
}): Platform {
  // One instance for both users, since it remembers which alerts are open: a second one wouldn't
  // notice that the same words are already in sight.
  const dialogs = browserDialogs()
  // Made before the disk, which calls `renew` when its database can't be opened again: the page is
  // then reloaded as soon as the server can be reached.
  const lifecycle = pageLifecycle()
  // The phone's part comes first, so an ability named below it would win over one of the same
  // name.
  return {
    ...(playedBy === null ? noPhone() : playedPhone(dialogs, playedBy)),
    http: browserHttp(),
    disk: browserDisk(() => lifecycle.renew()),
    device: browserDevice(),
    network: browserNetwork(),
    dialogs,
    windows: browserWindows(),
    browser: browserTabs(askForTap),
    phoneAccounts: noPhoneAccounts(),
    captcha,
    cards,
    cardVault,
    frames,
    keyboard: browserKeyboard(),
    system: browserSystem(),
    backButton: ionicBackButton(),
    lifecycle,
    location: browserLocation(),
    camera: browserCamera(),
    geocoder,
    maps,
    brightness: browserBrightness(),
    push: noPush(),
    links: addressLinks(),
    cloud,
    errors: browserErrors(),
    health: noHealthRecord(),
    review: noReview(),
    documents: browserDocuments(),
  }
}
