/*
 * Puts together the settings of a build that can run in a browser against one backend. Most
 * addresses are derived from the origin, which is read once when the module loads, as is the
 * answer of `hasSheets()` that sets both Freedompay sheet flags. Storage and map keys come from
 * the build's environment instead; an unset or empty map key becomes null, the value that
 * `BuildSettings` uses for a backend that knows the addresses.
 */
import { neighbour } from '../../values/links'
import type { BuildSettings } from '../build'
import { editions } from './editions'
import { hasSheets } from './playedWallets'
import { signOn } from './signOn'

/** In a browser everything is served from the page's own origin. */
const origin = globalThis.location?.origin ?? 'https://site.test'
/**
 * No slash at the end, as `Addresses` demands: the paths below add their own.
 */
const backend = `${origin}/partner`
/**
 * Takes the place of `backend` for partner 16 in the US and Canada only, so that choosing a
 * backend by country makes a visible difference: GB and ES stay with `backend`.
 */
const overseas = 'https://overseas.example'
/**
 * One address for three fallbacks: the Apple Pay and Google Pay pages of Freedompay and the Apple
 * Pay page of Judopay.
 */
const buttonPages = `${neighbour(origin, 'pages')}/views_special`

/** The demonstration site of partner 9; its backend answers for every partner. */
export const demonstration: BuildSettings = {
  applicationId: 2,
  partnerId: 9,
  buildNumber: '2.35.20.0',
  features: {
    isSandbox: false,
    playsPhones: true,
    googlePayApproved: true,
    useNativeGooglePayFreedompay: hasSheets(),
    useNativeApplePayFreedompay: hasSheets(),
    useNativeApplePayJudopay: false,
    useGuestMode: true,
    useLegacyHomePage: false,
    enableSignInWithApple: true,
    enableSignInWithGoogle: true,
    webAppClientId: 'noonling-web.apps.example',
  },
  addresses: {
    partners: Object.fromEntries(
      [4, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20].map((id) => [id, backend]),
    ),
    partnersByCountry: { 16: { GB: backend, ES: backend, US: overseas, CA: overseas } },
    contentDelivery: { 9: backend, 16: backend },
    logs: `${origin}/logs`,
    images: `${origin}/images`,
    stripeLibrary: `${backend}/pages/stripe.js`,
    judopayLibrary: `${backend}/pages/judopay.js`,
    captchaLibrary: `${backend}/pages/captcha.js`,
  },
  editions,
  signOn: signOn(backend),
  hostedPages: {
    DEFAULT_COOKIE_POLICY_URL: `${backend}/pages/cookies`,
    FREEDOMPAY_API_LINK_FALL_BACK: `${neighbour(origin, 'cards')}/partner/pages/`,
    GIFT_CARD_TERMS_URL: 'https://gift-cards.example/terms',
    GIFT_CARD_PRIVACY_URL: 'https://gift-cards.example/privacy',
    FREEDOMPAY_APPLEPAY_URL_FALL_BACK: buttonPages,
    FREEDOMPAY_GOOGLEPAY_URL_FALL_BACK: buttonPages,
    JUDOPAY_APPLEPAY_URL_FALL_BACK: buttonPages,
    WORLDLINE_MERCHANT_LOGO_URL: `${backend}/pages/merchant-logo.png`,
    BRAZIER_HTML_LOCATION: `${origin}/views_special/brazier-loader/`,
    ORLA_TERMS_AND_CONDITIONS_URL: `${backend}/pages/payroll-terms`,
    SHAPE_ORIGIN: neighbour(origin, 'survey'),
    SOCIAL_WALL_URL: `${neighbour(origin, 'wall')}/views_special/social-wall/index.html`,
  },
  campusCard: { TESSEL_INSTITUTION_ISSUER_ID: 7, TESSEL_INSTITUTION_EMAIL_DOMAIN: 'milllane.example' },
  storageCipherKeys: {
    key: import.meta.env.VITE_STORAGE_KEY ?? '',
    iv: import.meta.env.VITE_STORAGE_OLD_NONCE ?? '',
  },
  firebaseConfig: null,
  mapKey: import.meta.env.VITE_MAP_KEY || null,
  captchaSiteKey: 'demonstration',
  CHECK_IN_VERIFICATION_CODE: 'lime',
  EXTERNAL_CATERING_NAME: 'Party platters',
  EXTERNAL_CATERING_MENU_URL: 'https://platters.example/',
  AIFI_PRIVACY_POLICY_URL: 'https://walk-in.example/privacy',
}

/**
 * `chosen.ts` passes on the default export of `#build`, so the build's settings must be exported
 * this way too.
 */
export default demonstration
