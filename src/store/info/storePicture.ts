import type { Store } from '../../catalogue/records/store'
import { FRENCH_PICTURE_STORES, FRENCH_STORE_PICTURE } from '../../foundation/settings/clients/stores'

/** The file with the store's picture. Some have words in them, and another version for French. */
export function storePicture(
  { id, secondaryImageFilename }: Pick<Store, 'id' | 'secondaryImageFilename'>,
  language: string,
): string {
  const isFrench = language === 'fr' && FRENCH_PICTURE_STORES.includes(id)
  return isFrench ? FRENCH_STORE_PICTURE : (secondaryImageFilename ?? '')
}
