/** Pixels of one rem before the phone's text setting is applied. */
export const DEFAULT_APP_ROOT_FONT_SIZE = 10

/** How often an open survey is asked whether it is done, in milliseconds. */
export const SHAPE_POLL_INTERVAL_MS = 5000

/** Languages that the app is written in, by the names their speakers use. */
export const languages = [
  { value: 'en', text: 'English' },
  { value: 'fr', text: 'Français' },
  { value: 'ja', text: '日本語' },
  { value: 'es', text: 'Español' },
  { value: 'nl', text: 'Nederlands' },
  { value: 'de', text: 'Deutsch' },
  { value: 'it', text: 'Italiano' },
  { value: 'hi', text: 'हिंदी' },
  { value: 'ur', text: 'اُردُو' },
] as const
