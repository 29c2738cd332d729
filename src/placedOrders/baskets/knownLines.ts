import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { CartLine } from '../../ordering/cart/cartLine'
import type { LineMenu } from '../../ordering/cart/quantity'

interface KnownLine {
  line: CartLine
  item: MenuItem
  level: MenuItemLevel
  /** The chosen modifiers in words. */
  options: string
}

/** The lines that the menu still knows. The others stay in the basket, but nobody could tell what they are. */
export function knownLines(
  lines: readonly CartLine[],
  menu: Pick<LineMenu, 'of'>,
  modifierName: (id: number) => string | undefined,
): KnownLine[] {
  return lines.flatMap((line) => {
    const found = menu.of(line)
    if (!found) return []
    const options = line.modifierObjects.flatMap(({ modifierId, quantity }) => {
      const name = modifierName(modifierId)
      return name ? (quantity > 1 ? `${name} (x${quantity})` : name) : []
    })
    return { line, ...found, options: options.join(', ') }
  })
}
