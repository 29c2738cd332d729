import type { ModifierGroups } from '../../catalogue/items/choiceGroups'
import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { Modifier, ModifierObject } from '../../catalogue/records/modifiers'

/** A line of an order that was placed before. */
export interface PastLine {
  readonly menuItemLevelId: number
  readonly quantity: number
  readonly modifierObjects: readonly ModifierObject[]
  readonly comments?: string
  /** 0 for what isn't sold by weight. */
  readonly weightInGrams?: number
  readonly isUpsell?: boolean
  readonly recipientName?: string
}

/** What the past line's store offers today. */
export interface PastMenu {
  /** Finds the dish of a line; null: the menu doesn't have it, or no longer. */
  of: (
    line: Pick<PastLine, 'menuItemLevelId'> & Partial<Pick<PastLine, 'modifierObjects'>>,
  ) => { item: MenuItem; level: MenuItemLevel } | null
  groups: ModifierGroups
  modifier: (id: number) => Modifier | null
}
