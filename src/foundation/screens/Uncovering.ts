import { reactive } from 'vue'
import type { Platform } from '../../platform/platform'
import type { Lifetime } from './Lifetime'

const SECONDS_SHOWN = 10

/** Shows a masked text for some seconds. While the person types in its field, the seconds stand still. */
export class Uncovering {
  readonly state = reactive({ secondsLeft: 0, hasFocus: false })
  private stop = () => {}

  constructor(
    { platform }: { platform: Pick<Platform, 'lifecycle'> },
    private readonly life: Lifetime,
  ) {
    life.onEnd(platform.lifecycle.onPause(() => this.cover()))
  }

  get isShown(): boolean {
    return this.state.secondsLeft > 0
  }

  toggle(): void {
    if (this.isShown) {
      this.cover()
      return
    }
    this.state.secondsLeft = SECONDS_SHOWN
    this.stop = this.life.every(1_000, () => this.tick())
  }

  cover(): void {
    this.stop()
    this.state.secondsLeft = 0
  }

  /** For `focusin` and `focusout` of the whole field. A focus on its eye doesn't count as typing. */
  followFocus({ type, target }: FocusEvent): void {
    this.state.hasFocus = type === 'focusin' && target instanceof HTMLInputElement
  }

  private tick(): void {
    if (this.state.hasFocus) return
    this.state.secondsLeft -= 1
    if (!this.isShown) this.stop()
  }
}
