import type { BluetoothAbility, HealthAbility } from './abilities/accessories'
import type { CameraAbility } from './abilities/camera'
import type { CloudDocuments } from './abilities/cloud'
import type { BrightnessAbility, DeviceAbility, NetworkAbility, SystemAbility } from './abilities/device'
import type { Dialogs, Windows } from './abilities/dialogs'
import type { Disk } from './abilities/disk'
import type { DocumentsAbility } from './abilities/documents'
import type { HostedFrames } from './abilities/hostedFrames'
import type { HttpAbility } from './abilities/http'
import type { LocationAbility } from './abilities/location'
import type { Geocoder, MapAbility } from './abilities/maps'
import type { ErrorReporting, PushAbility, SupportChat } from './abilities/messages'
import type {
  BackButton,
  BrowserAbility,
  KeyboardAbility,
  Lifecycle,
  LinksAbility,
} from './abilities/navigation'
import type { CardLibraries, CardVault, WalletSheets } from './abilities/payments'
import type { PaymentKits } from './abilities/paymentKits'
import type { ReviewAbility } from './abilities/review'
import type { Captcha, PhoneAccounts } from './abilities/signIn'

export type * from './abilities/accessories'
export type * from './abilities/camera'
export type * from './abilities/cloud'
export type * from './abilities/device'
export type * from './abilities/dialogs'
export type * from './abilities/disk'
export type * from './abilities/documents'
export type * from './abilities/hostedFrames'
export type * from './abilities/http'
export type * from './abilities/location'
export type * from './abilities/maps'
export type * from './abilities/messages'
export type * from './abilities/navigation'
export type * from './abilities/paymentKits'
export type * from './abilities/payments'
export type * from './abilities/review'
export type * from './abilities/signIn'

/** What the phone can do. One table is chosen at start-up; nobody else asks on which platform the app runs. */
export interface Platform {
  readonly name: 'ios' | 'android' | 'web'
  readonly http: HttpAbility
  readonly disk: Disk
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
  readonly cards: CardLibraries
  readonly cardVault: CardVault
  readonly walletSheets: WalletSheets
  readonly frames: HostedFrames
  readonly paymentKits: PaymentKits
  readonly review: ReviewAbility
  readonly documents: DocumentsAbility
}
