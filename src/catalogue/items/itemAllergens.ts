import { HIDDEN_SESAME_COUNTRIES, HIDDEN_SESAME_PARTNER_ID } from '../../foundation/settings/clients/menus'
import type { AllergenIndex } from '../nutrition/mergeAllergens'
import { CONTAMINATION, type Allergen, type AllergenEntry } from '../records/nutrition'
import type { Store } from '../records/store'
import { chosenGroups } from './chosenModifiers'
import { levelsToShow, selectedLevel, type MenuItemData } from './menuItemData'
import { allergenLists, type PresenceLists } from './presence'

/** The allergens that a store declares, by id; null until its list is loaded: then nothing is left out. */
export type DeclaredAllergens = ReadonlyMap<number, Allergen> | null

export function declaredAllergens(
  list: readonly Allergen[] | null,
  partnerId: number,
  store: Pick<Store, 'country'> | null,
): DeclaredAllergens {
  if (!list?.length) return null
  const hidesSesame =
    partnerId === HIDDEN_SESAME_PARTNER_ID &&
    HIDDEN_SESAME_COUNTRIES.some((code) => store?.country?.includes(code))
  const declared = hidesSesame ? list.filter(({ name }) => !name.toLowerCase().includes('sesame')) : list
  return new Map(declared.map((allergen) => [allergen.id, allergen]))
}

export const isDeclaredBy =
  (declared: DeclaredAllergens) =>
  ({ id }: AllergenEntry): boolean =>
    !declared || declared.has(id)

export const isPresent = ({ contamination }: AllergenEntry): boolean =>
  contamination === CONTAMINATION.contains || contamination === CONTAMINATION.mayContain

/** Allergens of the chosen modifiers, the nested ones too. */
function modifierAllergens({ choices, selectedModifiers }: MenuItemData): AllergenEntry[] {
  return chosenGroups(choices, selectedModifiers)
    .flatMap(({ chosen }) => chosen.flatMap(({ modifier }) => modifier.allergens ?? []))
    .filter(isPresent)
}

/**
 * Allergens that the configured item contains or may contain, whatever its store declares: a missing warning harms
 * people.
 */
export function presentAllergens(data: MenuItemData): AllergenEntry[] {
  return [...(selectedLevel(data)?.allergens ?? []).filter(isPresent), ...modifierAllergens(data)]
}

/** Lists of the allergens to show. The word of a chosen modifier goes before that of the level. */
export function itemAllergens(
  data: MenuItemData,
  declared: DeclaredAllergens,
  names: AllergenIndex,
): PresenceLists {
  const shown = levelsToShow(data)
    .flatMap((level) => level.allergens)
    .filter(isDeclaredBy(declared))
  return allergenLists([...shown, ...modifierAllergens(data)], names)
}
