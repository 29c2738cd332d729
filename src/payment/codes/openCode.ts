import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import type { CodeCards } from './CodeCards'

/** A code that a scanner reads from the phone. */
export interface ShownCode {
  readonly title: string
  /** Reactive. Empty while the code is still to come. */
  readonly text: string
  /** Reason why the code can't be had. */
  readonly trouble?: string
  /** Asks for the code again. */
  fetch?(): void
  /** Place to hold the code to, unless that is a till. */
  readonly hint?: string
  /** Lines below the code. Those that count down are reactive. */
  readonly notes?: readonly string[]
  /** Pages that people may want to read first. */
  readonly links?: readonly { name: string; open(): void }[]
  /** Cards of which people can choose the one that the code names. */
  readonly cards?: CodeCards
}

/** Shows a code, large and bright. `opened` gets the window. Resolves when it is closed. */
export async function openCode(
  use: Services,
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
