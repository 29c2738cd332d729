import english from '../../src/foundation/texts/siteEnglish.json'
import french from '../texts/french'
import urdu from '../texts/urdu'

/** The site's wordings by language: keys that only the backend knows, and translations. */
export const texts: Record<string, Partial<Record<string, string>>> = { en: english, fr: french, ur: urdu }
