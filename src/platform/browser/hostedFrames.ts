import type { HostedFrames } from '../platform'

/** No provider's script is loaded before somebody needs a provider's frame. */
export const browserFrames = (loadScript: (address: string) => Promise<void>): HostedFrames => ({
  async open(place, content, hear) {
    const { openFrame } = await import('./openFrame')
    return openFrame(place, content, hear, loadScript)
  },
})
