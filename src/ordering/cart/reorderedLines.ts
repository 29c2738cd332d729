import {
  isMenuItemModifierGroupsLinked,
  isOrderable,
  linkedGroup,
  type ModifierGroups,
} from '../../catalogue/items/choiceGroups'
import { lineTotal } from '../../catalogue/items/itemPrice'
import type { MenuItem } from '../../catalogue/records/menu'
import type { Modifier, ModifierGroup } from '../../catalogue/records/modifiers'
import { handleInput } from '../../foundation/http/handleInput'
import { sumOf } from '../../foundation/values/lists'
import type { PastLine, PastMenu } from '../../orders/history/pastLine'
import { receivedLine, type CartLine } from './cartLine'

/** How screens differ in what they make of a past line. */
export interface PastLineRules {
  /** True: choices of several modifiers must keep to the limits of today. */
  groupLimits?: boolean
}

/** The line of a new basket that orders the same. Null when the menu no longer knows it. */
export function reorderedLine(past: PastLine, menu: PastMenu): CartLine | null {
  const found = menu.of(past)
  if (!found) return null
  const { item, level } = found
  const extras = sumOf(
    past.modifierObjects,
    ({ modifierId, quantity }) => quantity * (menu.modifier(modifierId)?.price ?? 0),
  )
  return receivedLine({
    ...past,
    comments: handleInput(past.comments),
    unitPrice: level.price + extras,
    selectedItemTotalPrice: lineTotal(level, extras, past.quantity, past.weightInGrams ?? 0),
    preparationTimeInSeconds: item.preparationTimeInSeconds ?? 0,
  })
}

/** The lines that can be ordered again just as they were, and how many can't. What was weighed is weighed anew. */
export function reorderedLines(
  past: readonly PastLine[],
  menu: PastMenu,
  rules: PastLineRules = {},
): { lines: CartLine[]; unavailable: number } {
  const lines = past.flatMap((line) =>
    isAvailable(line, menu, rules) ? (reorderedLine(line, menu) ?? []) : [],
  )
  return { lines, unavailable: past.length - lines.length }
}

function isAvailable(past: PastLine, menu: PastMenu, { groupLimits = true }: PastLineRules): boolean {
  const { item, level } = menu.of(past) ?? {}
  if (!item || item.hidden || level?.hidden || item.priceByWeight || past.weightInGrams) return false
  const chosen = new Map(past.modifierObjects.map(({ modifierId, quantity }) => [modifierId, quantity]))
  const canBeHad = (id: number) => {
    const modifier = menu.modifier(id)
    return modifier !== null && isOrderable(modifier)
  }
  return [...chosen.keys()].every(canBeHad) && meetsChoices(item, chosen, menu.groups, groupLimits)
}

/** Groups may have been added since, or their limits changed. */
function meetsChoices(
  item: MenuItem,
  chosen: ReadonlyMap<number, number>,
  groups: ModifierGroups,
  groupLimits: boolean,
): boolean {
  const single = item.menuItemModifierGroups.map((link) => linkedGroup(link, groups))
  const isMet = (group: ModifierGroup | undefined) =>
    group?.modifiers.length ? group.modifiers.some(({ id }) => chosen.has(id)) : !groupLimits
  if (!single.every(isMet)) return false
  const several = item.menuItemModifierGroupsMultipleSelect.map((link) => linkedGroup(link, groups))
  return (
    !groupLimits || several.every((group) => isMenuItemModifierGroupsLinked(group) && fits(group, chosen))
  )
}

function fits(group: ModifierGroup, chosen: ReadonlyMap<number, number>): boolean {
  const unitsOf = ({ id }: Modifier) => chosen.get(id) ?? 0
  const isWithin = (units: number, min: number, max: number) => units >= min && (max <= 0 || units <= max)
  return (
    group.modifiers.every((each) => isWithin(unitsOf(each), each.minQuantity, each.maxQuantity)) &&
    isWithin(sumOf(group.modifiers, unitsOf), group.minLimit, group.maxLimit)
  )
}
