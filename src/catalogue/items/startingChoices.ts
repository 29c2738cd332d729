import type { Modifier, ModifierObject } from '../records/modifiers'
import { everyChoice, isOrderable, type ChoiceGroup } from './choiceGroups'
import { chosenIn, type SelectedModifiers, type Units } from './chosenModifiers'

/** Units by modifier id. The last entry counts where a modifier is named twice. */
export type Quantities = ReadonlyMap<number, number>

export function quantitiesOf(modifierObjects: readonly ModifierObject[] | null | undefined): Quantities {
  return new Map(modifierObjects?.map(({ modifierId, quantity }) => [modifierId, quantity ?? 1]))
}

/** Choices exactly as given, as far as they can still be ordered: no default steps in. */
export function givenChoices(choices: readonly ChoiceGroup[], given: Quantities): SelectedModifiers {
  return selectedIn(everyChoice(choices), (choice) => {
    const found = choice.modifiers.filter((modifier) => isOrderable(modifier) && given.has(modifier.id))
    if (choice.isSingle) return oneUnit(found.at(-1))
    return Object.fromEntries(found.map(({ id }) => [id, given.get(id)!]))
  })
}

/** Choices that stay when the menu is loaded anew. */
export function keptChoices(choices: readonly ChoiceGroup[], selected: SelectedModifiers): SelectedModifiers {
  return selectedIn(everyChoice(choices), (choice) => {
    const chosen = chosenIn(choice, selected).filter(
      ({ modifier }) => choice.isSingle || isOrderable(modifier),
    )
    return Object.fromEntries(chosen.map(({ modifier, quantity }) => [modifier.id, quantity]))
  })
}

/** Choices of an item when it opens. `lastOrder`: the customer's last choices go before the menu's defaults. */
export function defaultChoices(choices: readonly ChoiceGroup[], lastOrder: Quantities): SelectedModifiers {
  const preferred = lastOrder.size ? lastOrder : null
  const unitsOf = (choice: ChoiceGroup, quantities: Quantities | null) => {
    if (!choice.isSingle) return defaultUnits(choice, quantities)
    return oneUnit(choice.modifiers.filter(isOrderable).find(({ id }) => id === choice.defaultModifierId))
  }
  return {
    ...selectedIn(everyChoice(choices), (choice) => unitsOf(choice, null)),
    ...selectedIn(choices, (choice) => unitsOf(choice, preferred)),
  }
}

function selectedIn(
  choices: readonly ChoiceGroup[],
  unitsOf: (choice: ChoiceGroup) => Units,
): SelectedModifiers {
  return Object.fromEntries(choices.map((choice) => [choice.key, unitsOf(choice)]))
}

const oneUnit = (modifier: Modifier | undefined): Units => (modifier ? { [modifier.id]: 1 } : {})

/** Units of a modifier that are chosen at first in a multiple choice, whatever the limits of its group. */
export function startingUnits(modifier: Modifier, lastOrder: Quantities | null): number {
  const ordered = isOrderable(modifier) ? (lastOrder?.get(modifier.id) ?? 0) : 0
  const wanted = lastOrder ? Math.min(ordered, modifier.maxQuantity) : (modifier.defaultQuantity ?? 0)
  return Math.max(wanted, modifier.minQuantity)
}

function defaultUnits({ group, modifiers }: ChoiceGroup, lastOrder: Quantities | null): Units {
  const orderable = modifiers.filter(isOrderable)
  const units: Record<number, number> = {}
  let total = 0
  for (const modifier of orderable) {
    const room = group.maxLimit > 0 ? Math.max(group.maxLimit - total, 0) : Infinity
    units[modifier.id] = Math.min(startingUnits(modifier, lastOrder), room)
    total += units[modifier.id]!
  }
  // The group's minimum is filled up from its first modifiers.
  for (const { id, maxQuantity } of orderable) {
    const missing = group.minLimit - total
    if (missing <= 0) break
    const added = Math.min(missing, maxQuantity - units[id]!)
    units[id]! += added
    total += added
  }
  return units
}
