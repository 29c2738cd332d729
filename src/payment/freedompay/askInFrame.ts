import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { CardFrame } from './CardFrame'
import CardFrameSheet from './CardFrameSheet.vue'
import type { FramePlan } from './framePlan'

/** Opens the provider's frame above the screen. Null: somebody has given up, or was told why it can't be. */
export function askInFrame<Result>(
  use: Services,
  life: Lifetime,
  plan: FramePlan<Result>,
): Promise<Result | null> {
  const frame = new CardFrame(use, plan, life)
  const window = use.platform.windows.open(
    CardFrameSheet,
    { frame: frame as CardFrame<unknown> },
    { dismissible: false },
  )
  frame.life.onEnd(() => window.close())
  return frame.result
}
