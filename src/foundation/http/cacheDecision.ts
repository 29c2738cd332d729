export interface CacheFacts {
  /** True while the app still starts: a stored reply serves before anybody is asked. */
  storedFirst: boolean
  /** True: the phone has a network. */
  online: boolean
  useCache: boolean
}

/** `entry`: the stored reply, where there is one; `nothing`: null instead of a failure. */
export type Source = 'entry' | 'request' | 'nothing'

/** Where an answer comes from: each source is tried until one has it. When none has, the question fails. */
export function cacheDecision({ storedFirst, online, useCache }: CacheFacts): readonly Source[] {
  if (!useCache) return online ? ['request'] : []
  if (!online) return ['entry']
  return storedFirst ? ['entry', 'request'] : ['request', 'entry', 'nothing']
}
