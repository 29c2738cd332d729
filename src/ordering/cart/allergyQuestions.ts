import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { CartLine } from './cartLine'

type Asks = Pick<Services, 'notices' | 'texts'>
type AsksOfLines = Asks & Pick<Services, 'cartTotals' | 'items'>
type Uses = AsksOfLines & Pick<Services, 'cart' | 'menus'>

/** Whether somebody wants a dish in spite of their allergy. */
export function askAboutAllergy({ notices, texts }: Asks, name: string): Promise<boolean> {
  return notices.confirm(
    texts.t('YOU_ARE_ALLERGIC_TO_INGREDIENTS_IN_NAME___', { name }),
    capitalizeFirstLetter(texts.t('ALLERGEN_WARNING')),
  )
}

/** Asks about one dish after the other. The answer is what nobody wants. */
export async function declinedLines(use: AsksOfLines, lines: readonly CartLine[]): Promise<CartLine[]> {
  const declined: CartLine[] = []
  for (const line of lines) {
    const name = use.cartTotals.menu.of(line)?.item.name
    if (name && use.items.allergicToTradeItem(line) && !(await askAboutAllergy(use, name)))
      declined.push(line)
  }
  return declined
}

/**
 * Asks about dishes that were chosen when the phone didn’t know of an allergy: by a guest who has signed in since, or
 * before it was entered elsewhere.
 */
export async function askAboutNewAllergies(use: Uses): Promise<void> {
  const { cart, items, menus } = use
  const { cartId, lines, storeId, warnedOf } = cart.state
  const isNew = items.avoidedAllergens.some((id) => warnedOf && !warnedOf.includes(id))
  if (!isNew || !menus.getMenusBuiltForStore(storeId)) return
  const unwanted = await declinedLines(use, lines)
  if (cart.state.cartId === cartId) cart.removeAvoided(unwanted)
}
