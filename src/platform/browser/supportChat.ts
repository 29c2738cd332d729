import type { SupportChat } from '../platform'

/** For builds without a messenger. */
export const noSupportChat = (): SupportChat => ({
  available: false,
  identify() {},
  compose() {},
  openConversations() {},
  reset() {},
})
