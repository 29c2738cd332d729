import {
  allergenDisclaimers,
  type AllergenDisclaimer,
} from '../../foundation/settings/clients/allergenDisclaimers'

interface Reader {
  partnerId: number
  edition: number
  language: string
  /** The country of the store. */
  country: string
}

/** The caterer's words on allergens for this reader. Null: there are none. */
export function disclaimerFor({ partnerId, ...reader }: Reader): AllergenDisclaimer | null {
  const isMeant = ({ countries, edition, language }: AllergenDisclaimer) =>
    (countries?.includes(reader.country) ?? true) &&
    (edition ?? reader.edition) === reader.edition &&
    (language ?? reader.language) === reader.language
  return allergenDisclaimers[partnerId]?.find(isMeant) ?? null
}
