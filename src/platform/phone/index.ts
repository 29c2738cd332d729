import { Capacitor } from '@capacitor/core'
import { browserDisk } from '../browser/disk'
import type { Platform } from '../platform'
import { phoneBrightness } from './brightness'
import { phoneDevice } from './device'
import { phoneDisk } from './disk'
import { phoneDocuments } from './documents'
import { phoneHttp } from './http'
import { phoneLifecycle } from './lifecycle'
import { phoneLinks } from './links'
import { iPhoneLocation } from './location'
import { phoneNetwork } from './network'
import { phonePages } from './pages'
import { phonePush } from './push'
import { phoneSystem } from './system'

/**
 * The abilities of a phone. The app runs in its web view as if in a browser, so all that isn't named here comes from
 * the `page`. Where the same build is opened in a browser, everything does.
 */
export function phonePlatform(page: Platform): Platform {
  if (!Capacitor.isNativePlatform()) return page
  const name = Capacitor.getPlatform() as 'ios' | 'android'
  return {
    ...page,
    name,
    http: phoneHttp(),
    // One of its own: a phone that loses answers needn't load the app anew.
    disk: phoneDisk(browserDisk()),
    device: phoneDevice(),
    network: phoneNetwork(),
    browser: phonePages(page.browser),
    system: phoneSystem(page.system),
    lifecycle: phoneLifecycle(page.lifecycle),
    location: name === 'ios' ? iPhoneLocation() : page.location,
    brightness: phoneBrightness(),
    push: phonePush(),
    links: phoneLinks(),
    documents: phoneDocuments(),
    // The app's page in the app store.
    review: { ...page.review, way: async () => 'page' },
  }
}
