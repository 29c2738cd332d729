import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import type { CodeCards } from './CodeCards'

type Uses = Pick<Services, 'brightness' | 'notices' | 'platform'>

/** What a scanner reads from the phone. */
export interface ShownCode {
  readonly title: string
  /** Reactive. Empty: it is still to come. */
  readonly text: string
  /** Why it can't be had. */
  readonly trouble?: string
  /** Asks for it again. */
  fetch?(): void
  /** Where to hold it, unless that is a till. */
  readonly hint?: string
  /** Below it. What counts down there is reactive. */
  readonly notes?: readonly string[]
  /** To what people may want to read first. */
  readonly links?: readonly { name: string; open(): void }[]
  /** The card that it names can be chosen. */
  readonly cards?: CodeCards
}

/** Shows a code, large and bright. `opened` gets the window. Resolves when it is closed. */
export async function openCode(
  use: Uses,
  life: Lifetime,
  code: ShownCode,
  opened: (window: OpenWindow<void>) => void = () => {},
): Promise<void> {
  const { brightness, platform } = use
  const sheet = await fetchLate(use, () => import('./CodeSheet.vue'))
  if (!sheet) return
  await life.openOne(() => {
    const window = platform.windows.open(sheet.default, { code })
    const forget = life.onEnd(() => brightness.checkAndResetBrightness())
    void window.answer.then(() => {
      forget()
      brightness.checkAndResetBrightness()
    })
    brightness.increaseBrightnessToMax()
    opened(window)
    return window
  })
}
