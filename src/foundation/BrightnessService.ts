import type { Services } from './services'

/** Lights the screen up while a code is held to a scanner. */
export class BrightnessService {
  /** -1 until the phone has told: it gives the brightness back to the phone. */
  private before = -1
  private raised = false

  constructor(private readonly use: Pick<Services, 'platform'>) {}

  increaseBrightnessToMax(): void {
    const { brightness } = this.use.platform
    if (!brightness.available) return
    brightness.get().then((present) => (this.before = present), ignore)
    this.raised = true
    this.change(1, true)
  }

  checkAndResetBrightness(): void {
    if (this.raised) this.decreaseBrightnessToNormal()
  }

  decreaseBrightnessToNormal(): void {
    if (!this.use.platform.brightness.available) return
    this.raised = false
    this.change(this.before, false)
  }

  private change(to: number, awake: boolean): void {
    const { brightness } = this.use.platform
    brightness.set(to).catch(ignore)
    brightness.keepAwake(awake).catch(ignore)
  }
}

/** A screen that stays as it was still shows the code. */
function ignore(): void {}
