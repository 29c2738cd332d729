import type { Allergen, MergedAllergen } from '../records/nutrition'

/** Allergens of every loaded list by id, since a kind and its parent may come with different stores. */
export type AllergenIndex = ReadonlyMap<number, Allergen>

interface Group {
  id: number
  name: string
  photoFilename: string
  kinds: Set<string>
}

/**
 * Folds kinds of an allergen into their parent: "Nuts (Almonds, Walnuts)". Unknown ids are left out.
 * `byPicture`, for small icons: entries that share a picture become one, those without a picture none.
 */
export function mergeParentChildAllergens(
  index: AllergenIndex,
  ids: readonly number[],
  byPicture: boolean,
): MergedAllergen[] {
  const groups = new Map<number, Group>()
  for (const id of ids) {
    const allergen = index.get(id)
    if (!allergen) continue
    const head = index.get(allergen.parentAllergenId ?? id) ?? allergen
    const group = groups.get(head.id) ?? newGroup(head, allergen)
    groups.set(head.id, group)
    if (head !== allergen) group.kinds.add(kindOf(group.name, allergen.name))
  }
  const entries = sortedByName([...groups.values()].map(entryOf))
  return byPicture ? sortedByName(onePerPicture(entries)) : entries
}

function newGroup(head: Allergen, allergen: Allergen): Group {
  const photoFilename = head.photoFilename || allergen.photoFilename || ''
  return { id: head.id, name: head.name, photoFilename, kinds: new Set() }
}

/** Name of a kind: "Almonds" of "Nuts (Almonds)", "Nuts - Almonds" or "Almonds". */
function kindOf(parent: string, name: string): string {
  const inBrackets = /\(([^)]*)\)/.exec(name)
  if (inBrackets) return inBrackets[1]!.trim()
  const rest = name.startsWith(parent) ? name.slice(parent.length) : name
  // A small letter right after the parent's name belongs to a longer word: "Fishmeal" is no "meal" of "Fish".
  if (/^\p{Ll}/u.test(rest)) return name.trim()
  return rest.replace(/^\s*[-(]?\s*/, '').replace(/\s*\)?\s*$/, '')
}

function entryOf({ id, name, photoFilename, kinds }: Group): MergedAllergen {
  const named = [...kinds].filter(Boolean).toSorted(byLowerCase)
  return { id, name: named.length ? `${name} (${named.join(', ')})` : name, photoFilename }
}

function onePerPicture(entries: readonly MergedAllergen[]): MergedAllergen[] {
  const pictures = new Map<string, MergedAllergen>()
  for (const entry of entries) {
    const first = pictures.get(entry.photoFilename)
    if (entry.photoFilename)
      pictures.set(entry.photoFilename, first ? { ...first, name: `${first.name}, ${entry.name}` } : entry)
  }
  return [...pictures.values()]
}

function sortedByName(entries: readonly MergedAllergen[]): MergedAllergen[] {
  return entries.toSorted((a, b) => byLowerCase(a.name, b.name))
}

function byLowerCase(a: string, b: string): number {
  return a.toLowerCase().localeCompare(b.toLowerCase())
}
