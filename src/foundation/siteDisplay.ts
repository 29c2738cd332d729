import { idFilterComparator } from './values/lists'
import type { Separators } from './values/money'
import { allergenDisclaimerCountries } from './settings/clients/partners'
import type { TimeFormat } from './values/time'

export interface SiteDisplay {
  /** A style class of the whole page. */
  applicationFont: (typeof fonts)[number]
  /** How times of day are written, in the letters of `dateText`. */
  hourMinuteFormat: 'h:mma' | 'HH:mm' | 'HHmm'
  pricesHidden: boolean
  loyaltyHidden: boolean
  defaultLoyaltyHidden: boolean
  /** True: the home screen is one landing page without sections and tabs. */
  useLegacyHomePage: boolean
  appShouldShowAllergenDisclaimer: boolean
}

/** What a building record says about it. */
interface Site {
  id?: number
  country?: string | null
  fontFamily?: number | null
  timeFormat?: TimeFormat | null
  pricesHidden?: boolean | null
  loyaltyHidden?: boolean | null
  defaultLoyaltyHidden?: boolean | null
  useLegacyHomePage?: boolean | null
}

interface SiteStore {
  buildingIdList: readonly number[] | null
  country: string
}

export interface DisplayFacts {
  partnerId: number
  /** True for guests, who collect no points. */
  anonymousLogin: boolean
}

interface Found {
  country: string
  timeFormat: TimeFormat
  /** Marks between digits; null: no store of the site tells them. */
  separators: Separators | null
  site: Partial<SiteDisplay> & Pick<SiteDisplay, 'useLegacyHomePage'>
}

const fonts = ['nunito-font', 'sons-font', 'tiempos-font', 'margem-font', 'margem-rounded-font'] as const
const hourMinuteFormats = ['h:mma', 'HH:mm', 'HHmm'] as const

const point: Separators = { decimal: '.', group: ',' }
const comma: Separators = { decimal: ',', group: '.' }
const separatorsByCountry: Readonly<Record<string, Separators>> = {
  BE: { decimal: ',', group: '\u00A0' },
  DE: comma,
  ES: comma,
}

/** The display of a site; null: the site isn't known, and nothing changes. */
export function displayOf(building: Site, stores: readonly SiteStore[], facts: DisplayFacts): Found | null {
  const { id } = building
  if (!id) return null
  const store = stores.find(({ buildingIdList }) =>
    buildingIdList?.some((own) => idFilterComparator(own, id)),
  )
  const timeFormat = building.timeFormat ?? 0
  const disclaimerCountries = allergenDisclaimerCountries[facts.partnerId]
  return {
    country: building.country || 'GB',
    timeFormat,
    separators: store ? (separatorsByCountry[store.country] ?? point) : null,
    site: {
      applicationFont: fonts[building.fontFamily ?? 0] ?? 'nunito-font',
      hourMinuteFormat: hourMinuteFormats[timeFormat] ?? 'h:mma',
      pricesHidden: !!building.pricesHidden,
      loyaltyHidden: !!building.loyaltyHidden || facts.anonymousLogin,
      defaultLoyaltyHidden: !!building.defaultLoyaltyHidden,
      useLegacyHomePage: !!building.useLegacyHomePage,
      ...(disclaimerCountries && {
        appShouldShowAllergenDisclaimer: disclaimerCountries.includes(building.country ?? ''),
      }),
    },
  }
}
