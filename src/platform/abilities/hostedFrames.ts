/** A provider's frame in a page of the app. */
export interface HostedFrame {
  /** Has the customer's bank ask in it. Rejects when it can't. */
  askBank(): Promise<void>
  close(): void
}

export interface HostedFrames {
  /**
   * Shows what a provider has sent. Of its markup, only frames and scripts from `host` stay, and only such a frame is
   * heard. `title`: its name for screen readers.
   */
  open(
    place: HTMLElement,
    content: { markup: string; host: string; title: string },
    hear: (message: unknown) => void,
  ): Promise<HostedFrame>
}
