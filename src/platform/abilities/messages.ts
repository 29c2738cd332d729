export interface PushMessage {
  title?: string
  body?: string
  actionButtons?: { id: string }[]
  additionalData?: { action?: string; tradeId?: number | string }
}

export interface PushAbility {
  /** `received` takes messages while the app is open, in place of the phone's own notice; `opened` those tapped later. */
  start(
    applicationId: string,
    handlers: { received(message: PushMessage): void; opened(message: PushMessage, buttonId: string): void },
  ): void
  /** Resolves once the person has answered. */
  requestPermission(): Promise<'granted' | 'denied' | 'unavailable'>
  /** The name under which the push service knows this phone; null without one. */
  userId(): Promise<string | null>
  setTags(tags: Record<string, string>): void
}

/** The messenger through which people reach the support. */
export interface SupportChat {
  /** False in builds without a messenger: then nothing below does anything. */
  readonly available: boolean
  /** Tells the support who writes, and in which language. */
  identify(userId: string, facts: SupportFacts): void
  /** Opens the messenger with a new message that begins so. */
  compose(message: string): void
  /** Opens the messenger where earlier messages and their answers are. */
  openConversations(): void
  /** Forgets who wrote, and takes the messenger's own button off the screen. */
  reset(): void
}

export interface SupportFacts {
  name: string
  customer: string
  partner: string
  buildingId?: number
  /** Language of the messenger; null: its own choice. */
  language: string | null
}

export interface ErrorReporting {
  /** Answers with the way to report an error, once the reporting service is there. Rejects when it can't be had. */
  start(apiKey: string, version: string): Promise<SendError>
}

/** `user` is an e-mail address; empty while nobody is signed in. */
export type SendError = (error: Error, user: string) => void
