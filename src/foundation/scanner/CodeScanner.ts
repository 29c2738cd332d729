import { reactive } from 'vue'
import type { PermissionStatus } from '../../platform/platform'
import { isGranted } from '../permission'
import type { Services } from '../services'
import type { TextKey } from '../texts/keys'
import { openScanner, type ScannerWords } from './openScanner'

export interface ScanProfile {
  words: ScannerWords
  /** Begins the names under which the action log keeps scans, such as "Checkout". */
  log: string
  /** Another beginning for a refused camera, where the log has one. */
  refusalLog?: string
  /** Tells a typed code that is complete, and needs no button. */
  knows?: (code: string) => boolean
}

/** A phone may answer a question without asking the person: then the next one brings nothing new. */
const QUESTIONS = 2

/** Scans codes for a screen: asks for the camera when it has to, and tells the person why there is no code. */
export class CodeScanner {
  readonly state = reactive({ scanning: false })

  constructor(
    private readonly use: Services,
    private readonly profile: ScanProfile,
  ) {}

  /** The code without blanks around it, or null. */
  async scan(): Promise<string | null> {
    if (this.state.scanning) {
      this.tell(this.use.texts.t('SCAN_IS_ALREADY_IN_PROGRESS'))
      return null
    }
    this.state.scanning = true
    try {
      const hasCamera = await this.use.platform.camera.isAvailable().catch(() => false)
      return hasCamera && !(await this.mayUseCamera()) ? null : await this.read(hasCamera)
    } finally {
      this.state.scanning = false
    }
  }

  private async mayUseCamera(): Promise<boolean> {
    const { camera } = this.use.platform
    let step = 'get'
    try {
      let status = await camera.permission()
      for (let question = 0; question < QUESTIONS && mayBeAsked(status); question++) {
        step = 'Request'
        status = await camera.requestPermission()
      }
      if (isGranted(status)) return true
      const log = this.profile.refusalLog ?? this.profile.log
      this.use.actions.record(`${log} Camera Authorisation status invalid`, { status }, true)
      this.tellAboutCamera()
    } catch (error) {
      this.fail(`${step} Camera Authorization unsuccessful`, error)
    }
    return false
  }

  private async read(hasCamera: boolean): Promise<string | null> {
    const { actions, texts } = this.use
    try {
      const text = await openScanner(this.use, this.profile, hasCamera)
      if (text?.trim()) return text.trim()
      if (text === null) {
        actions.record(`${this.profile.log} Scan Cancelled`)
        return null
      }
      const advice = texts.sentence('PLEASE_TRY_AGAIN_OR_CONTACT_CUSTOMER_SUPPORT')
      this.tell(`${texts.sentence('THE_CODE_CANNOT_BE_RECOGNISED')} ${advice}`)
      actions.record(`${this.profile.log} Scan unsuccessful`, { error: 'qrCode undefined' }, true, true)
    } catch (error) {
      this.fail('Scan Unsuccessful', error)
    }
    return null
  }

  private fail(action: string, error: unknown): void {
    this.use.actions.record(`${this.profile.log} ${action}`, { error: String(error) }, true, true)
    this.tellAboutCamera()
  }

  private tellAboutCamera(): void {
    const key: TextKey =
      'ACCESS_TO_THE_CAMERA_HAS_BEEN_PROHIBITED_PLEASE_ENABLE_IT_IN_THE_SETTINGS_APP_TO_CONTINUE'
    this.tell(this.use.texts.title(key))
  }

  private tell(message: string): void {
    void this.use.notices.alert(message, this.use.texts.title('SCAN_UNSUCCESSFUL'))
  }
}

const mayBeAsked = (status: PermissionStatus) => status === 'NOT_REQUESTED' || status === 'DENIED_ONCE'
