import { mergeParentChildAllergens, type AllergenIndex } from '../nutrition/mergeAllergens'
import type { AdditiveEntry } from '../records/menu'
import {
  CONTAMINATION,
  type AllergenEntry,
  type Contamination,
  type MergedAllergen,
} from '../records/nutrition'
import { byName } from './dietaryLabels'

/** Allergens or additives in lists, by what is known of them. */
export interface PresenceLists<Entry = number> {
  unknown: Entry[]
  none: Entry[]
  contained: Entry[]
  maybe: Entry[]
}

type Names = ReadonlyMap<number, { name: string }>

/** Kinds of presence, from harmless to harmful. */
const severity: readonly Contamination[] = [
  CONTAMINATION.freeFrom,
  CONTAMINATION.unknown,
  CONTAMINATION.mayContain,
  CONTAMINATION.contains,
]

/** Ids in lists, each in one, by the worst that any entry says of it, and in the order of names. */
export function presenceLists(entries: readonly AdditiveEntry[], names: Names): PresenceLists {
  const worst = new Map<number, Contamination>()
  for (const { id, presence } of entries)
    if (severity.indexOf(presence) > severity.indexOf(worst.get(id)!)) worst.set(id, presence)
  const ids = [...worst.keys()].toSorted(byName(names))
  const idsOf = (presence: Contamination) => ids.filter((id) => worst.get(id) === presence)
  return {
    unknown: idsOf(CONTAMINATION.unknown),
    none: idsOf(CONTAMINATION.freeFrom),
    contained: idsOf(CONTAMINATION.contains),
    maybe: idsOf(CONTAMINATION.mayContain),
  }
}

export function allergenLists(entries: readonly AllergenEntry[], names: Names): PresenceLists {
  return presenceLists(
    entries.map(({ id, contamination }) => ({ id, presence: contamination })),
    names,
  )
}

/** The lists as people read them, with kinds of an allergen under their parent. */
export function mergedLists(index: AllergenIndex, lists: PresenceLists): PresenceLists<MergedAllergen> {
  const merged = (ids: readonly number[]) => mergeParentChildAllergens(index, ids, false)
  return {
    unknown: merged(lists.unknown),
    none: merged(lists.none),
    contained: merged(lists.contained),
    maybe: merged(lists.maybe),
  }
}
