import type { ProxyOptions } from 'vite'

/** The survey platform of the demonstration: the same machine, but to the browser the host of a stranger. */
export const surveyHost = (target: string): Record<string, ProxyOptions> => ({
  '/login': {
    target,
    bypass: ({ headers, url }) => (headers.host?.startsWith('survey.') ? undefined : url),
    rewrite: (path) => `/pages/shape${path}`,
  },
})
