import type { Component } from 'vue'

/** What the phone can do. One table is chosen at start-up; nobody else asks on which platform the app runs. */
export interface Platform {
  readonly name: 'ios' | 'android' | 'web'
  readonly http: HttpAbility
  readonly store: KeyValueStore
  readonly device: DeviceAbility
  readonly network: NetworkAbility
  readonly dialogs: Dialogs
  readonly windows: Windows
  readonly browser: BrowserAbility
  readonly phoneAccounts: PhoneAccounts
  readonly captcha: Captcha
  readonly keyboard: KeyboardAbility
  readonly system: SystemAbility
  readonly backButton: BackButton
  readonly lifecycle: Lifecycle
  readonly location: LocationAbility
  readonly camera: CameraAbility
  readonly geocoder: Geocoder
  readonly maps: MapAbility
  readonly brightness: BrightnessAbility
  readonly push: PushAbility
  readonly links: LinksAbility
  readonly supportChat: SupportChat
  readonly cloud: CloudDocuments
  readonly errors: ErrorReporting
  readonly bluetooth: BluetoothAbility
  readonly health: HealthAbility
}

export interface HttpRequest {
  method: 'GET' | 'POST'
  url: string
  headers?: Record<string, string>
  body?: string
  /** Milliseconds after which the request counts as unanswered. */
  timeout?: number
}

/** Status 0: nobody answered. */
export interface HttpReply {
  status: number
  text: string
}

export interface HttpAbility {
  /** Never rejects: no answer is a reply with status 0. */
  send(request: HttpRequest): Promise<HttpReply>
}

/** The phone's durable store. Values are texts; menus of several megabytes fit. Rejects when the store fails. */
export interface KeyValueStore {
  get(key: string): Promise<unknown>
  set(key: string, value: unknown): Promise<void>
  remove(key: string): Promise<void>
  clear(): Promise<void>
}

export interface DeviceInfo {
  platform: string | null
  version: string | null
  model: string | null
  serial: string | null
  uuid: string | null
}

export interface DeviceAbility {
  /** Null when the phone has no device facility at all. */
  info(): Promise<DeviceInfo | null>
  /** The phone's preferred language, such as `en-GB`. */
  language(): string
}

export interface NetworkAbility {
  isOnline(): boolean
  onChange(tell: (online: boolean) => void): () => void
}

export interface DialogButton<Answer> {
  text: string
  answer: Answer
  role?: 'cancel' | 'destructive'
}

export interface AlertDialog<Answer> {
  title?: string
  message: string
  buttons: DialogButton<Answer>[]
  /** May be closed without a button; always so with a cancel button. */
  dismissible?: boolean
  /** Closes the dialog by itself, once there is no more reason for it. */
  until?: Promise<unknown>
}

export interface Dialogs {
  /**
   * Answers with the chosen button's answer; null when it was dismissed without one, and when the same words show
   * already: a second tap asks nothing twice.
   */
  alert<Answer>(dialog: AlertDialog<Answer>): Promise<Answer | null>
  /** Answers with the typed text, or null when it was cancelled. */
  prompt(dialog: {
    title: string
    message: string
    placeholder?: string
    value?: string
    kind?: 'text' | 'email' | 'password'
    ok: string
    cancel: string
  }): Promise<string | null>
  toast(message: string, milliseconds?: number): void
  /** A warning at the top that stays for long and leads on with a tap. */
  banner(message: string, button: string, milliseconds: number): OpenWindow<true>
}

export interface OpenWindow<Answer> {
  /** Undefined when the person closed the window without choosing. */
  answer: Promise<Answer | undefined>
  close(): void
}

/**
 * Sheets and full windows above the screen. The component closes itself by emitting `close` with its answer. While a
 * window is on its way, a second tap opens no other one of its kind, and answers undefined.
 */
export interface Windows {
  open<Answer>(
    component: Component,
    props: Record<string, unknown>,
    look?: { full?: boolean; label?: string; dismissible?: boolean },
  ): OpenWindow<Answer>
}

export interface BrowserAbility {
  /**
   * `inApp`: a browser above the app; `system`: the phone's own; `ownView`: the page takes the place of the app.
   * Throws when the page can't be opened.
   */
  open(address: string, where: 'inApp' | 'system' | 'ownView'): OpenPage
}

export interface OpenPage {
  /** Does nothing where the app has no say over the page. */
  close(): void
}

/** Whom an identity platform has signed in. It goes to the backend as it comes. */
export type PhoneAccount = Record<string, unknown>

/** Sign-ins that the phone offers by itself. They reject when the person cancels or the phone fails. */
export interface PhoneAccounts {
  /** Asks for the full name and the e-mail address. */
  apple(): Promise<PhoneAccount | 'unavailable'>
  /** Lets the person choose the account anew each time. */
  google(webClientId: string | null): Promise<PhoneAccount | 'unavailable'>
  microsoft(configuration: object): Promise<MicrosoftSignIn | 'unavailable'>
}

/** Both answer with null when nobody was signed in. */
export interface MicrosoftSignIn {
  silently(): Promise<PhoneAccount | null>
  interactively(): Promise<PhoneAccount | null>
}

export type CaptchaAnswer = { response: string } | 'closed' | 'unavailable'

/** Makes sure that a person is there, mostly without asking anything. */
export interface Captcha {
  /** The backend verifies the response, which counts once. */
  challenge(): Promise<CaptchaAnswer>
}

export interface KeyboardAbility {
  hide(): void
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

export interface BackButton {
  /** The handler of the highest priority takes the press. Windows have 100, the side menu 99, screens 50. */
  register(priority: number, handle: () => void): () => void
}

export interface Lifecycle {
  onPause(tell: () => void): () => void
  onResume(tell: () => void): () => void
  /** Starts the whole app again, at its beginning. */
  reload(): void
}

/** How far the person lets the app use something of the phone. Only the first two allow it. */
export type PermissionStatus =
  | 'GRANTED'
  | 'GRANTED_WHEN_IN_USE'
  | 'NOT_REQUESTED'
  | 'DENIED_ONCE'
  | 'DENIED_ALWAYS'
  | 'RESTRICTED'

/** In degrees. */
export interface Position {
  latitude: number
  longitude: number
}

export interface LocationAbility {
  /** The location services of the phone are on, whether or not this app may use them. */
  isEnabled(): Promise<boolean>
  permission(): Promise<PermissionStatus>
  /** Asks the person for use while the app is open. */
  requestPermission(): Promise<PermissionStatus>
  /** Milliseconds. A position up to `maximumAge` old will do. */
  position(wanted: {
    maximumAge: number
    timeout?: number
    highAccuracy?: boolean
  }): Promise<Position | 'denied' | 'unavailable'>
}

export interface CameraAbility {
  /** The phone has a camera, whether or not this app may use it. */
  isAvailable(): Promise<boolean>
  permission(): Promise<PermissionStatus>
  requestPermission(): Promise<PermissionStatus>
  /** Shows in `view` what the camera sees, and tells each bar code or QR code in it until the result is called. */
  readCodes(
    view: HTMLVideoElement,
    tell: (code: string) => void,
    failed: (error: unknown) => void,
  ): () => void
}

/** Rejects with the map service's status, such as `ZERO_RESULTS`. */
export interface Geocoder {
  /** Where an address is. Rejects when it finds nothing. */
  find(address: string): Promise<Position>
  /** Null where the map service knows no address. */
  addressAt(position: Position): Promise<FoundAddress | null>
  /** Addresses that fit what has been typed so far, those in `area` first. */
  suggest(text: string, area: MapArea): Promise<SuggestedPlace[]>
}

export interface FoundAddress {
  /** One line; commas separate its parts. */
  formattedAddress: string
  /** Empty when the map service knows none. */
  postcode: string
}

export interface SuggestedPlace {
  text: string
  find(): Promise<FoundPlace>
}

export interface FoundPlace extends FoundAddress {
  name: string
  position: Position | null
  /** What a map should show of it. */
  area: MapArea | null
}

/** In degrees. */
export interface MapArea {
  north: number
  south: number
  east: number
  west: number
}

export interface MapAbility {
  /** Fills a page element with a map. Rejects when it can't be had. */
  draw(element: HTMLElement, look: MapLook): Promise<MapView>
}

export interface MapLook {
  centre: Position
  /** 16 shows some streets; one more doubles the scale. */
  zoom: number
  /** Starts with the terrain and offers streets and satellite pictures, where the provider has them. */
  choice?: boolean
}

export interface MapView {
  readonly centre: Position
  /** What the map shows now. */
  readonly area: MapArea
  moveTo(centre: Position, zoom?: number): void
  fit(area: MapArea): void
  addMarker(position: Position): MapMarker
  /** Tells each step of a move that the person makes, and its end. */
  onMove(moving: () => void, moved: () => void): void
  remove(): void
}

export interface MapMarker {
  moveTo(position: Position): void
}

export interface BrightnessAbility {
  /** False where an app has no say about the screen: then nothing below does anything. */
  readonly available: boolean
  /** From 0 to 1. Rejects when the phone doesn't tell. */
  get(): Promise<number>
  /** -1 gives the brightness back to the phone. */
  set(brightness: number): Promise<void>
  /** While true, the screen doesn't go dark by itself. */
  keepAwake(awake: boolean): Promise<void>
}

export type CloudRecord = Record<string, unknown>

export interface CloudCondition {
  field: string
  is: '==' | '>' | '<' | '>=' | '<='
  value: string | number | boolean
}

export interface CloudFind {
  id: string
  record: CloudRecord
}

/**
 * The cloud document store. A path names collections and ids in turn, such as `trades/12`.
 * Reading rejects when the store can't be reached. A write waits for the connection, and resolves when it has arrived.
 */
export interface CloudDocuments {
  get(path: string): Promise<CloudRecord | null>
  set(path: string, record: CloudRecord, how?: { merge: boolean }): Promise<void>
  remove(path: string): Promise<void>
  /** Tells the present record at once and each change after it. */
  watch(
    path: string,
    tell: (record: CloudRecord | null) => void,
    failed?: (error: unknown) => void,
  ): () => void
  query(collection: string, conditions: CloudCondition[]): Promise<CloudFind[]>
  /** Tells each document that meets the conditions at once, and again whenever one is added or changed. */
  watchQuery(
    collection: string,
    conditions: CloudCondition[],
    tell: (found: CloudFind) => void,
    failed?: (error: unknown) => void,
  ): () => void
  /** Reads and writes in one step; asks again when somebody else wrote meanwhile. Null from `change` writes nothing. */
  transaction(path: string, change: (present: CloudRecord | null) => CloudRecord | null): Promise<void>
}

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
  /** Under which the push service knows this phone; null without one. */
  userId(): Promise<string | null>
  setTags(tags: Record<string, string>): void
}

export interface LinksAbility {
  /** Tells the link that opened the app, and every later one. */
  onLink(tell: (address: string) => void): () => void
}

/** The messenger through which people reach the support. */
export interface SupportChat {
  /** False in builds without a messenger: then nothing below does anything. */
  readonly available: boolean
  /** Tells the support who writes, and in which language. */
  identify(userId: string, facts: SupportFacts): void
  /** Opens the messenger with a new message that begins so. */
  compose(message: string): void
  /** Forgets who wrote, and takes the messenger's own button off the screen. */
  reset(): void
}

export interface SupportFacts {
  name: string
  customer: string
  partner: string
  buildingId?: number
  /** Null: the messenger's own. */
  language: string | null
}

export interface ErrorReporting {
  /** Answers with the way to report an error, once the reporting service is there. Rejects when it can't be had. */
  start(apiKey: string, version: string): Promise<SendError>
}

/** `user` is an e-mail address; empty while nobody is signed in. */
export type SendError = (error: Error, user: string) => void

export interface BluetoothDevice {
  id: string
  name: string
  /** Where a connection to it leads. Without one it can't be used. */
  address?: string
  class?: number
}

export interface BluetoothAbility {
  /** The devices that the phone is paired with. Rejects without Bluetooth. */
  paired(): Promise<BluetoothDevice[]>
}

/** The phone's own record of what its owner eats. */
export interface HealthAbility {
  /** Asks the person to let the app add the calories of meals. False where there is no such record. */
  requestCalories(): Promise<boolean>
  /** Rejects when the person hasn't allowed it. */
  addCalories(kilocalories: number): Promise<void>
}
