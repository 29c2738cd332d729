import type { SupportChat } from '../platform'

/** For builds without a messenger. */
export const noSupportChat = (): SupportChat => ({
  reset() {},
})
