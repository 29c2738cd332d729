import type { SupportChat } from '../platform'

/** Builds without a messenger have nobody to write to. */
export const noSupportChat = (): SupportChat => ({
  available: false,
  identify() {},
  compose() {},
  openConversations() {},
  reset() {},
})
