import type { Modifier, ModifierGroup } from '../../../src/catalogue/records/modifiers'
import { picture, type PictureName } from '../pictures'
import { allergens, type AllergenName } from './allergens'
import { energy } from './energy'

type ModifierRecord = Partial<Modifier> & Pick<Modifier, 'id' | 'name' | 'price'>

export interface ModifierGroupRecord extends Partial<Omit<ModifierGroup, 'modifiers'>> {
  id: number
  name: string
  modifiers: ModifierRecord[]
}

/**
 * A group of modifiers. `id` is the group's; its modifiers are numbered after it. Calories that they don't name are
 * next to nothing.
 */
export function choice(
  id: number,
  name: string,
  limits: { min: number; max: number },
  modifiers: [name: string, price: number, contains?: AllergenName[], kcal?: number][],
): ModifierGroupRecord {
  return {
    id,
    name,
    minLimit: limits.min,
    maxLimit: limits.max,
    modifiers: modifiers.map(([label, price, contains = [], kcal = 0], at) => ({
      id: id * 100 + at + 1,
      name: label,
      price,
      ordinality: at + 1,
      maxQuantity: 1,
      isActive: true,
      allergens: allergens(contains, 1),
      ...(kcal && { calories: kcal, energyLevels: energy(kcal) }),
    })),
  }
}

/** A group in which `modifier` asks a further question once it is chosen. */
export function asking(
  group: ModifierGroupRecord,
  modifier: string,
  question: ModifierGroupRecord,
): ModifierGroupRecord {
  const nested = { modifierGroupId: question.id, defaultModifierId: question.modifiers[0]!.id }
  return {
    ...group,
    modifiers: group.modifiers.map((each) =>
      each.name === modifier ? { ...each, nestedModifierGroups: [nested] } : each,
    ),
  }
}

/** A group with a picture for each modifier, in their order. */
export const pictured = (group: ModifierGroupRecord, ...names: PictureName[]): ModifierGroupRecord => ({
  ...group,
  modifiers: group.modifiers.map((each, at) => ({ ...each, photoFilename: picture(names[at] ?? 'default') })),
})
