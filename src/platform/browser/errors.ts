import type { ErrorReporting } from '../platform'

/** The service's library is large, and only partners with a key need it. */
export const browserErrors = (): ErrorReporting => ({
  start: async (apiKey, version) => (await import('./atatus')).start(apiKey, version),
})
