import { createApp } from 'vue'
import './theme/theme.css'
import { browserPlatform } from './platform/browser'
import { listenToBackButton } from './platform/browser/backButton'
import { browserCaptcha, noCaptcha } from './platform/browser/captcha'
import { browserCards } from './platform/browser/cards'
import { browserCardVault } from './platform/browser/cardVault'
import { forgetLostModules } from './platform/browser/forgetLostModules'
import { browserFrames } from './platform/browser/hostedFrames'
import { browserHistory } from './platform/browser/history'
import { cloudDocuments } from './platform/cloud'
import { mapService } from './platform/maps'
import { loadScript } from './foundation/loadScript'
import { Navigation } from './foundation/navigation/Navigation'
import { servicesKey } from './foundation/screens/screen'
import { buildSettings } from './foundation/settings/chosen'
import App from './shell/App.vue'
import { loadScreen } from './shell/loadScreen'
import { createServices } from './shell/services'
import { ahead, fetchScreens } from './shell/start/fetchScreens'
import { getNewRelease } from './shell/start/getNewRelease'
import { hideLostPictures } from './shell/start/hideLostPictures'
import { openByAddress } from './shell/start/openByAddress'
import { startIonic } from './shell/start/startIonic'
import { startUp } from './shell/start/startUp'
import { writeLatinDigits } from './shell/start/writeLatinDigits'

const history = browserHistory()
const { firebaseConfig, addresses, partnerId, captchaSiteKey, mapKey, features } = buildSettings
const backend = addresses.partners[partnerId] ?? ''
const cloud = cloudDocuments(firebaseConfig, backend)
const captcha = captchaSiteKey
  ? browserCaptcha(captchaSiteKey, () => loadScript(addresses.captchaLibrary))
  : noCaptcha()
const cards = browserCards(() => loadScript(addresses.stripeLibrary))
const cardVault = browserCardVault(() => loadScript(addresses.judopayLibrary))
let platform = browserPlatform({
  captcha,
  cards,
  cardVault,
  cloud,
  frames: browserFrames(loadScript),
  ...mapService(mapKey, backend),
  playedBy: features.playsPhones ? backend : null,
  askForTap: (open, until) => services.notices.askForTap(open, until),
})
// Browsers don't get the modules for phones.
if (import.meta.env.MODE === 'phone') {
  const { phonePlatform } = await import('./platform/phone')
  platform = phonePlatform(platform)
  // No plugin opens these sheets yet. Some providers have pages for the wallets instead.
  Object.assign(features, {
    enableSignInWithApple: false,
    enableSignInWithGoogle: false,
    useNativeApplePayFreedompay: false,
    useNativeApplePayJudopay: false,
    useNativeGooglePayFreedompay: false,
  } satisfies Partial<typeof features>)
}
// Phones leave the button to the page once they know the module of their app.
listenToBackButton()
const services = createServices({ platform, navigation: new Navigation(history, loadScreen) })
document.title = services.edition.state.splashScreenPartnerName

// With this event, the built app tells of a module that can't be had. Nobody who types or pays is interrupted for code
// that they don't need yet.
addEventListener('vite:preloadError', () => {
  if (!ahead.isOnItsWay) void getNewRelease(services)
})
startUp(services, document.documentElement)
hideLostPictures(document)
writeLatinDigits(document)
forgetLostModules(document)
void openByAddress(services, history.address)

const app = createApp(App)
app.config.errorHandler = services.errorReports.report
app.provide(servicesKey, services)
// The frame comes together with its first screen.
void services.navigation.opened.then(() => app.mount('#app'))
void services.loading.reached('drawn').then(async () => {
  await startIonic()
  // Without a network nobody could fetch the alert or the notice that says so.
  await import('./platform/browser/notice').catch(() => {})
})

setTimeout(() => void fetchScreens(), 10_000)
