import type { Services } from '../../foundation/services'
import { ask } from './ask'
import type { CartLine } from './cartLine'
import { questionsOf, type Question } from './questions'

/**
 * Asks about one dish after the other, once however many people it is for. The answer is what nobody wants. Where nobody
 * can tell what is in a dish, people are asked when they pay.
 */
export async function declinedLines(
  use: Services,
  lines: readonly CartLine[],
  wanted: readonly Question[],
): Promise<CartLine[]> {
  const declined: CartLine[] = []
  const answers = new Map<string, boolean>()
  for (const line of lines) {
    const item = use.cartTotals.menu.of(line)?.item
    if (!item) continue
    const avoided = use.items.avoidedIn(line)
    const questions = questionsOf({ menuItem: item }, { isAllergic: !!avoided?.length, total: 0 })
    for (const question of questions.filter((one) => wanted.includes(one))) {
      // Somebody is old enough for all dishes of the same kind, or for none.
      const about = question === 'allergy' ? [line.menuItemLevelId, avoided] : [item.ageRestriction]
      const key = `${question}/${about.join('/')}`
      const isWanted = answers.get(key) ?? (await ask(use, question, { item, line }))
      answers.set(key, isWanted)
      if (isWanted) continue
      declined.push(line)
      break
    }
  }
  return declined
}
