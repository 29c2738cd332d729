import type { HostedFrame, HostedFrames } from '../platform'

/** Frames in which a test plays the provider. */
export class ScriptedFrames implements HostedFrames {
  /** What each was opened with, and a way to let it say something. */
  readonly opened: { host: string; say: (message: unknown) => void; isOpen: boolean }[] = []
  /** How often a bank was to ask. */
  asked = 0

  async open(
    _place: HTMLElement,
    { host }: { host: string },
    hear: (message: unknown) => void,
  ): Promise<HostedFrame> {
    const frame = { host, say: hear, isOpen: true }
    this.opened.push(frame)
    return {
      askBank: async () => void (this.asked += 1),
      close: () => void (frame.isOpen = false),
    }
  }
}
