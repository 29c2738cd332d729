export interface DeviceInfo {
  platform: string | null
  version: string | null
  model: string | null
  serial: string | null
  uuid: string | null
}

export interface DeviceAbility {
  /** Facts about the phone; null: it has no device facility at all. */
  info(): Promise<DeviceInfo | null>
  /** The phone's preferred language, such as `en-GB`. */
  language(): string
}

export interface NetworkAbility {
  isOnline(): boolean
  onChange(tell: (online: boolean) => void): () => void
}

/** What the phone draws around the app. */
export interface SystemAbility {
  /** Takes away the picture that stands while the app starts. */
  hideSplash(): void
  showStatusBar(shown: boolean): void
  /** The text size that the person prefers, by the name of its accessibility category; null where the phone has none. */
  textSize(): Promise<string | null>
  /** Opens the phone's settings: what this app may do, or the location services. Null where an app can't. */
  readonly openSettings: ((page: 'app' | 'location') => void) | null
}

export interface BrightnessAbility {
  /** False where an app has no say about the screen: then nothing below does anything. */
  readonly available: boolean
  /** Brightness from 0 to 1. Rejects when the phone doesn't tell. */
  get(): Promise<number>
  /** -1 gives the brightness back to the phone. */
  set(brightness: number): Promise<void>
  /** While true, the screen doesn't go dark by itself. */
  keepAwake(awake: boolean): Promise<void>
}
