import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { CartLine } from './cartLine'

type Asks = Pick<Services, 'notices' | 'texts'>
type Uses = Asks & Pick<Services, 'cart' | 'cartTotals' | 'items' | 'menus'>

/** Whether somebody wants a dish in spite of their allergy. */
export function askAboutAllergy({ notices, texts }: Asks, name: string): Promise<boolean> {
  return notices.confirm(
    texts.t('YOU_ARE_ALLERGIC_TO_INGREDIENTS_IN_NAME___', { name }),
    capitalizeFirstLetter(texts.t('ALLERGEN_WARNING')),
  )
}

/**
 * Asks about dishes that were chosen when the phone didn’t know of an allergy: by a guest who has signed in since, or
 * before it was entered elsewhere.
 */
export async function askAboutNewAllergies(use: Uses): Promise<void> {
  const { cart, cartTotals, items, menus } = use
  const { cartId, lines, storeId, warnedOf } = cart.state
  const isNew = items.avoidedAllergens.some((id) => warnedOf && !warnedOf.includes(id))
  if (!isNew || !menus.getMenusBuiltForStore(storeId)) return
  const unwanted: CartLine[] = []
  for (const line of lines) {
    const name = cartTotals.menu.of(line)?.item.name
    if (name && items.allergicToTradeItem(line) && !(await askAboutAllergy(use, name))) unwanted.push(line)
  }
  if (cart.state.cartId === cartId) cart.removeAvoided(unwanted)
}
