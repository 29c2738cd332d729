import { hexToRgb } from '../values/text'

/** One branded app of a caterer. */
export interface Edition extends EditionTheme {
  /** Names this app to the push service. */
  pushApplicationId: string
  /** The brand colour; `primaryHex` starts as the same and may become the building's. */
  appBaseHex: string
  /** The merchant on wallet sheets. */
  partnerName: string
  /** The app's own name. */
  splashScreenPartnerName: string
  /** Tells this edition's pictures from those of others. */
  partnerFilename: string
  /** The logo, in `public/img/icon/`. Without it, the app's name stands in its place. */
  iconImage: string
  splashImage: string
  /** Begins the person's id in the support chat. */
  intercomPartnerName: string
  googleBundleIdName: string
  appleBundleIdName: string
  guestRegistrationImage: string
  /** A path below the picture host, for items and orders without a picture. */
  defaultImage: string
  /** The company whose sign-on has a button; empty for editions without one. */
  primarySso: Partial<PrimarySso>
}

/** What a building with colours of its own replaces. */
export interface EditionTheme {
  primaryHex: string
  /** The decimal parts of `primaryHex`, for style rules; none when it is in short form. */
  primaryRGB: string | undefined
  secondaryHex: string
  bgImage: string
  baseBgImage: string
}

export interface PrimarySso {
  /** Domain with its "@". */
  domain: string
  /** Name on the button. */
  name: string
  apiKey: string
  logoImage: string
}

/** What really differs between editions; the rest follows by form. */
export interface EditionFacts {
  partner: number
  merchant: string
  app: string
  colour: string
  pushApplicationId: string
  /** The last word of the bundle ids; editions without it have none. */
  bundleWord?: string
  appleBundleWord?: string
  guestRegistrationImage?: string
  defaultImage?: string
  primarySso?: PrimarySso
}

/** Editions are numbered from 1 in the order of `facts`. */
export function editionTable(facts: readonly EditionFacts[]): Record<number, Edition> {
  return Object.fromEntries(
    facts.map((edition, index) => [index + 1, editionOf(edition, fileSuffix(facts, index))]),
  )
}

/** The partner's number, then a letter from its second edition on. */
function fileSuffix(facts: readonly EditionFacts[], index: number): string {
  const { partner } = facts[index]!
  const earlier = facts.slice(0, index).filter((edition) => edition.partner === partner).length
  return partner + 'abcdefghij'.charAt(earlier - 1)
}

function editionOf(facts: EditionFacts, suffix: string): Edition {
  const bundleId = (word?: string) => (word ? `com.quorvo.${word}` : '')
  return {
    pushApplicationId: facts.pushApplicationId,
    appBaseHex: facts.colour,
    primaryHex: facts.colour,
    primaryRGB: hexToRgb(facts.colour),
    secondaryHex: '#292750',
    partnerName: facts.merchant,
    splashScreenPartnerName: facts.app,
    partnerFilename: suffix,
    iconImage: `Icon-${suffix}.png`,
    splashImage: `Splash-${suffix}.png`,
    bgImage: `url(../img/background/bg-${suffix}.png)`,
    baseBgImage: `${facts.colour} url(../img/bg.png)`,
    intercomPartnerName: facts.app.replaceAll(' ', ''),
    googleBundleIdName: bundleId(facts.bundleWord),
    appleBundleIdName: bundleId(facts.appleBundleWord ?? facts.bundleWord),
    guestRegistrationImage: facts.guestRegistrationImage ?? '',
    defaultImage: facts.defaultImage ?? 'modifiers/defaultModifier.jpg',
    primarySso: facts.primarySso ?? {},
  }
}

/** What a build with an unknown edition number shows: nothing of anybody. */
export const noEdition: Edition = {
  ...editionOf({ partner: 0, merchant: '', app: '', colour: '', pushApplicationId: '' }, ''),
  iconImage: '',
  splashImage: '',
  bgImage: '',
  baseBgImage: '',
  defaultImage: '',
}
