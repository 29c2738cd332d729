import type { Modifier, ModifierObject } from '../records/modifiers'
import type { ChoiceGroup } from './choiceGroups'

/** Chosen units by the id of their modifier. */
export type Units = Readonly<Record<number, number>>

/** Chosen units in each group, by the group's key. Choices under a modifier that isn't chosen wait for it. */
export type SelectedModifiers = Readonly<Record<string, Units>>

export interface ChosenModifier {
  modifier: Modifier
  quantity: number
}

export interface ChosenGroup {
  choice: ChoiceGroup
  isNested: boolean
  chosen: readonly ChosenModifier[]
}

/** Groups in which something is chosen, each followed by those nested under its chosen modifiers. */
export function chosenGroups(
  choices: readonly ChoiceGroup[],
  selected: SelectedModifiers,
  isNested = false,
): ChosenGroup[] {
  return choices.flatMap((choice) => {
    const chosen = chosenIn(choice, selected)
    if (!chosen.length) return []
    const below = chosen.flatMap(({ modifier }) => choice.nested.get(modifier.id) ?? [])
    return [{ choice, isNested, chosen }, ...chosenGroups(below, selected, true)]
  })
}

export function chosenIn(choice: ChoiceGroup, selected: SelectedModifiers): ChosenModifier[] {
  const units = selected[choice.key] ?? {}
  return choice.modifiers
    .map((modifier) => ({ modifier, quantity: units[modifier.id] ?? 0 }))
    .filter(({ quantity }) => quantity > 0)
}

/** The choices as basket lines and orders carry them. */
export function modifierObjects(
  choices: readonly ChoiceGroup[],
  selected: SelectedModifiers,
): ModifierObject[] {
  return chosenGroups(choices, selected).flatMap(({ chosen }) =>
    chosen.map(({ modifier, quantity }) => ({ modifierId: modifier.id, quantity })),
  )
}
