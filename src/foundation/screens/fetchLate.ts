import { shallowRef } from 'vue'
import type { AnswerOf, PropsOf, WindowContent } from '../../platform/platform'
import type { Services } from '../services'
import { withLaterTexts } from '../texts/laterTexts'
import type { Question } from './choose'
import type { Lifetime } from './Lifetime'

/** How many taps still wait for a module or an answer. `ComingSign` shows that it is on its way. */
export const awaited = shallowRef(0)

/** Shows that a tap was heard, until what it asks for has come. */
export async function showComing<Answer>(coming: Promise<Answer>): Promise<Answer> {
  awaited.value += 1
  try {
    return await coming
  } finally {
    awaited.value -= 1
  }
}

/**
 * Fetches the module of what opens with a tap. When it can't be had, people are told, and the answer is null: the next
 * tap tries again.
 */
export async function fetchLate<Module>(
  { notices, platform }: Services,
  load: () => Promise<Module>,
): Promise<Module | null> {
  try {
    return await showComing(withLaterTexts(load))
  } catch {
    // Of a new release, `getNewRelease` tells.
    if (!(await platform.lifecycle.isReplaced())) void notices.tellNoNetwork()
    return null
  }
}

/** Opens a window whose module comes with the tap. Undefined: nobody has answered. */
export async function openLate<Content extends WindowContent>(
  use: Services,
  life: Lifetime,
  load: () => Promise<{ default: Content }>,
  props: PropsOf<Content>,
  look?: { full: true },
): Promise<AnswerOf<Content> | undefined> {
  const module = await fetchLate(use, load)
  return module ? life.openOne(() => use.platform.windows.open(module.default, props, look)) : undefined
}

/** Lets people choose one of several. The answer is its id. */
export async function chooseOne(
  use: Services,
  life: Lifetime,
  question: Question,
): Promise<string | undefined> {
  const chosen = await openLate(use, life, () => import('../widgets/ChoiceSheet.vue'), { ...question })
  return chosen?.[0]
}
