import type { PermissionStatus } from './location'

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
