import type { Edition, EditionTheme } from '../foundation/settings/editions'
import { hexToRgb } from '../foundation/values/text'
import type { Building } from './building'

type Colours = Partial<Pick<Building, 'hexCode' | 'secondaryHexCode' | 'backgroundHexCode'>>

export interface Theme extends EditionTheme {
  backgroundHex: string
  /** True: text on the primary colour takes the secondary one. */
  brightPrimary: boolean
  darkPrimary: boolean
  /** Position of the pictures behind headers. */
  bgImageStart: string
}

/** Editions that show their colour with the plain pattern in place of a picture. */
const plainEditions: readonly string[] = ['Pallet', 'Verrow']

export const isColour = (text: string | null | undefined): text is string =>
  /^#([0-9a-f]{3}|[0-9a-f]{6})$/i.test(text ?? '')

/**
 * The edition's colours, and the building's own where it has some. `ios` is the version of the phone's system, such as
 * 16.3; null for other systems.
 */
export function themeOf(edition: Edition, building: Colours, ios: number | null = null): Theme {
  // Old web views resolve these addresses from the page, not from the style sheet.
  const images = ios !== null && ios < 14.5 ? 'img' : '../img'
  const editionColour = edition.appBaseHex
  const own = isColour(building.hexCode)
  const primaryHex = own ? building.hexCode! : editionColour
  const pattern = `url(${images}/bg.png)`
  const plain = own || plainEditions.includes(edition.splashScreenPartnerName)
  return {
    primaryHex,
    primaryRGB: hexToRgb(primaryHex),
    secondaryHex: isColour(building.secondaryHexCode) ? building.secondaryHexCode : '#292750',
    backgroundHex: isColour(building.backgroundHexCode) ? building.backgroundHexCode : 'white',
    bgImage: plain
      ? `${primaryHex} ${pattern}`
      : `url(${images}/background/bg-${edition.partnerFilename}.png)`,
    baseBgImage: `${editionColour} ${pattern}`,
    brightPrimary: primaryHex === '#FFD000',
    darkPrimary: primaryHex === '#000000' || primaryHex === '#000',
    bgImageStart: ios !== null && ios >= 16.3 ? '0 calc((-1) * (env(safe-area-inset-top) + 4.4rem))' : '0 0',
  }
}

/** The style properties that the theme sets on the whole page. */
export function themeProperties(theme: Theme, editionColour: string): Record<string, string> {
  const { primaryHex, secondaryHex, brightPrimary } = theme
  const brand = seenOnWhite(primaryHex)
  return {
    '--button-outline-color': brightPrimary ? secondaryHex : primaryHex,
    '--contrast-main-color': brightPrimary ? secondaryHex : 'white',
    '--bg-img-params': theme.bgImageStart,
    '--base-color': editionColour,
    '--main-color': primaryHex,
    '--main-color-rgb': theme.primaryRGB ?? '',
    '--secondary-color': secondaryHex,
    '--building-background-color': theme.backgroundHex,
    '--bg-img-url': theme.bgImage,
    '--base-bg-img-url': theme.baseBgImage,
    '--brand': brand,
    '--on-brand': readableOn(brand),
    '--brand-ink': readableAsText(brand),
  }
}

type Colour = readonly number[]

const channelsOf = (colour: string): Colour => {
  const long = colour.length === 4 ? colour.replace(/[0-9a-f]/gi, '$&$&') : colour
  return (hexToRgb(long) ?? '0,0,0').split(',').map(Number)
}

const ink = '#292750'
const inkChannels = channelsOf(ink)
/** The darkest background on which text has the brand's colour. */
const warnGround = channelsOf('#ffe7dc')
const READABLE = 4.5
const white: Colour = [255, 255, 255]
/** The least contrast with white at which people still see a button. Bright yellow has a little more. */
const SEEN = 1.2

/** `colour`, or ink for one so pale that nobody would see a button or a switch of it on white. */
const seenOnWhite = (colour: string): string => (contrast(channelsOf(colour), white) < SEEN ? ink : colour)

/** White or ink, whichever reads better on `colour`. */
export function readableOn(colour: string): string {
  const ground = channelsOf(colour)
  return contrast(ground, white) >= contrast(ground, inkChannels) ? '#ffffff' : ink
}

/** `colour` for text on light backgrounds, darkened only as far as reading it needs. */
export function readableAsText(colour: string): string {
  const own = channelsOf(colour)
  for (let share = 0; share < 1; share += 0.05) {
    const mixed = own.map((value, place) => Math.round(value + (inkChannels[place]! - value) * share))
    if (contrast(mixed, warnGround) >= READABLE) return `rgb(${mixed.join(', ')})`
  }
  return ink
}

function contrast(one: Colour, other: Colour): number {
  const [light, dark] = [luminance(one), luminance(other)].toSorted((a, b) => b - a) as [number, number]
  return (light + 0.05) / (dark + 0.05)
}

function luminance(colour: Colour): number {
  const [red = 0, green = 0, blue = 0] = colour.map((part) => {
    const value = part / 255
    return value <= 0.040_45 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}
