import type { Allergen } from '../records/nutrition'

/**
 * The ingredients with allergen words in bold. The text and the result hold markup from outside:
 * show them through the sanitising binding.
 */
export function processMenuItemIngredients(
  record: { ingredients?: string | null } | null | undefined,
  allergens: ReadonlyMap<number, Allergen>,
): string {
  const text = record?.ingredients?.trim() ?? ''
  const words = allergenWords(allergens)
  if (!text || !words.length) return text
  // Tags match first and stay as they are; of two words at one place the longer one is marked.
  const pattern = new RegExp(`</?[a-z][^>]*>|(${words.map(escaped).join('|')})`, 'giu')
  return text.replace(pattern, (found, word) => (word ? `<b>${found}</b>` : found))
}

const escaped = (word: string): string => word.replaceAll(/[\\^$.*+?()[\]{}|]/g, String.raw`\$&`)

function allergenWords(allergens: ReadonlyMap<number, Allergen>): string[] {
  const words = [...allergens.values()].flatMap(({ name }) =>
    name.toLowerCase().replaceAll(/[()]/g, '').split(/\s+/),
  )
  return [...new Set(words)]
    .filter((word) => /[\p{L}\p{N}]/u.test(word))
    .toSorted((a, b) => b.length - a.length)
}
