import type { MenuItem, MenuItemLevel } from '../records/menu'
import type { ModifierObject } from '../records/modifiers'
import type { Store } from '../records/store'
import { choiceGroups, everyChoice, type ChoiceGroup, type ModifierGroups } from './choiceGroups'
import { chosenIn, type SelectedModifiers } from './chosenModifiers'
import { defaultChoices, givenChoices, keptChoices, quantitiesOf } from './startingChoices'

/**
 * An item with the choices made in it. Each window, basket line and deal holds its own; a change makes a new one.
 * Prices, allergens and figures follow from it through `configuredItem`.
 */
export interface MenuItemData {
  readonly menuItem: MenuItem
  readonly choices: readonly ChoiceGroup[]
  /** Id of the chosen size; null until there is one. */
  readonly selectedLevelId: number | null
  readonly selectedQuantity: number
  readonly selectedModifiers: SelectedModifiers
  /** Weight of a weighed item; below 0 when the scale was misread, 0 for all others. */
  readonly weightInGrams: number
  readonly menuItemInstructions: string
  readonly isUpsell: boolean
  /** Id of the basket line that is being edited; null: none. */
  readonly lineId: string | null
  /** Units of that line that stay as they are, since deals hold them. */
  readonly inDeals: number
}

/**
 * The state in which an item opens. Fields of the data, such as a line's quantity or comments, go before the item's
 * own.
 */
export interface ItemStart extends Partial<
  Pick<
    MenuItemData,
    'selectedQuantity' | 'weightInGrams' | 'menuItemInstructions' | 'isUpsell' | 'lineId' | 'inDeals'
  >
> {
  levelId?: number | string | null
  /**
   * True: a size that has sold out stays chosen, since people hold it. The line that is being edited keeps its own,
   * too.
   */
  keepsLevel?: boolean
  /** Choices of an order or basket line: exactly these hold. */
  modifierObjects?: readonly ModifierObject[] | null
  /** The item's line in the customer's newest order. */
  lastOrder?: { modifierObjects: readonly ModifierObject[] } | null
}

/** Store whose flag says whether the first of several sizes is preselected. */
type ItemStore = Pick<Store, 'hazelbyTag'>

export function setupMenuItemData(
  menuItem: MenuItem,
  store: ItemStore | null,
  groups: ModifierGroups,
  start: ItemStart = {},
): MenuItemData {
  const { levelId, modifierObjects, lastOrder, lineId = null } = start
  const keepsLevel = start.keepsLevel || lineId !== null
  const lastChoices = quantitiesOf(lastOrder?.modifierObjects)
  const choices = choiceGroups(menuItem, groups, lastChoices)
  const isEditing = lineId !== null || !!modifierObjects?.length
  const selectedModifiers = isEditing
    ? givenChoices(choices, quantitiesOf(modifierObjects))
    : defaultChoices(choices, lastChoices)
  return {
    menuItem,
    choices: choices.map((choice) =>
      inFront(choice, (each) => chosenIn(each, selectedModifiers)[0]?.modifier.id),
    ),
    selectedLevelId: firstLevel(menuItem, store, levelId, keepsLevel),
    selectedQuantity: start.selectedQuantity ?? Math.max(menuItem.minQuantity ?? 0, 1),
    selectedModifiers,
    weightInGrams: start.weightInGrams ?? 0,
    menuItemInstructions: start.menuItemInstructions ?? '',
    isUpsell: start.isUpsell ?? false,
    lineId,
    inDeals: start.inDeals ?? 0,
  }
}

/**
 * Puts an open item on a menu that was loaded anew, with the same choices. Chosen extras that can't be ordered any more
 * are taken back; size and single choices stay, so that nothing changes under the person's thumb.
 */
export function refreshMenuItemData(
  data: MenuItemData,
  menuItem: MenuItem,
  groups: ModifierGroups,
): MenuItemData {
  const firstBefore = new Map(everyChoice(data.choices).map(({ key, modifiers }) => [key, modifiers[0]?.id]))
  const choices = choiceGroups(menuItem, groups).map((choice) =>
    inFront(choice, ({ key }) => firstBefore.get(key)),
  )
  return { ...data, menuItem, choices, selectedModifiers: keptChoices(choices, data.selectedModifiers) }
}

/** A choice with the modifier in front that the person sees first, where only one is chosen. */
function inFront(choice: ChoiceGroup, firstOf: (choice: ChoiceGroup) => number | undefined): ChoiceGroup {
  const first = choice.isSingle ? firstOf(choice) : undefined
  return {
    ...choice,
    modifiers: choice.modifiers.toSorted((a, b) => Number(b.id === first) - Number(a.id === first)),
    nested: new Map(
      [...choice.nested].map(([id, choices]) => [id, choices.map((below) => inFront(below, firstOf))]),
    ),
  }
}

/** Id of the level that was asked for, else of the only one. A choice among several is the person's. */
function firstLevel(
  menuItem: MenuItem,
  store: ItemStore | null,
  wanted: ItemStart['levelId'],
  keepsLevel: boolean,
): number | null {
  const asked = menuItem.menuItemLevels.find(
    ({ id, hidden }) => String(id) === String(wanted) && (keepsLevel || !hidden),
  )
  if (asked) return asked.id
  const offered = menuItem.menuItemLevels.filter(isOffered)
  return offered.length === 1 || store?.hazelbyTag ? (offered[0]?.id ?? null) : null
}

export function selectedLevel({ menuItem, selectedLevelId }: MenuItemData): MenuItemLevel | null {
  return menuItem.menuItemLevels.find((level) => level.id === selectedLevelId) ?? null
}

/** Levels whose figures show. Before a size is chosen these are all: what is in any of them must be told. */
export function levelsToShow(data: MenuItemData): readonly MenuItemLevel[] {
  const level = selectedLevel(data)
  return level ? [level] : data.menuItem.menuItemLevels
}

export const isOffered = (level: MenuItemLevel): boolean => !level.hidden && !level.hiddenManually
