import { shallowRef } from 'vue'
import type { AnswerOf, PropsOf, WindowContent } from '../../platform/platform'
import type { Services } from '../services'
import { withLaterTexts } from '../texts/laterTexts'
import type { Question } from './choose'
import type { Lifetime } from './Lifetime'

type Uses = Pick<Services, 'notices' | 'platform'>

/** How many pieces of code are on their way after a tap. */
export const awaitedCode = shallowRef(0)

/**
 * The code of a window that a screen can do without at first. When it can't be had, people are told, and the answer is
 * null: the next tap tries again.
 */
export async function fetchLate<Code>(
  { notices }: Pick<Services, 'notices'>,
  load: () => Promise<Code>,
): Promise<Code | null> {
  awaitedCode.value += 1
  try {
    return await withLaterTexts(load)
  } catch {
    void notices.tellProblem('NO_NETWORK_CONNECTIVITY', 'PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN')
    return null
  } finally {
    awaitedCode.value -= 1
  }
}

/** Opens a window whose code comes with the tap. Undefined: nobody has answered. */
export async function openLate<Content extends WindowContent>(
  use: Uses,
  life: Lifetime,
  load: () => Promise<{ default: Content }>,
  props: PropsOf<Content>,
  look?: { full: true },
): Promise<AnswerOf<Content> | undefined> {
  const code = await fetchLate(use, load)
  return code ? life.openOne(() => use.platform.windows.open(code.default, props, look)) : undefined
}

/** Lets people choose one of several. The answer is its id. */
export async function chooseOne(use: Uses, life: Lifetime, question: Question): Promise<string | undefined> {
  const chosen = await openLate(use, life, () => import('../widgets/ChoiceSheet.vue'), { ...question })
  return chosen?.[0]
}
