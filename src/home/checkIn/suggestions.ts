import type { Building } from '../../buildings/building'

/** A site that a person may pick. */
export interface Suggestion {
  id: number
  name: string
  address?: string
  logoUrl?: string
  pictureUrl?: string
  /** True: people join the site only with its check-in code. */
  locked: boolean
  /** True: the person has just typed the check-in code of the site. */
  unlocked: boolean
}

const LOCKED = 2

/** Letters and digits alone, since the backend may find "Société" by "societe", too. */
const plain = (text: string) =>
  text
    .toUpperCase()
    .normalize('NFKD')
    .replace(/[^\p{L}\p{N}]/gu, '')

/**
 * The sites of an answer, in its order. `search` is the text that the backend was asked for; null when it was asked by
 * position. A locked site whose name lacks the text can only have been found by its code.
 */
export function suggestionsOf(
  found: readonly Partial<Building>[],
  search: string | null,
  images: string,
): Suggestion[] {
  return found.flatMap(({ id, name = '', addressLineOne, addressLineTwo, ...site }) => {
    if (!id) return []
    const hasCode = site.searchVisibility === LOCKED
    const unlocked = hasCode && search !== null && !plain(name).includes(plain(search))
    return {
      id,
      name,
      address: [addressLineOne, addressLineTwo].filter(Boolean).join(', ') || undefined,
      logoUrl: site.logoImage ? `${images}/buildings/logos/${site.logoImage}` : undefined,
      pictureUrl: site.imgUrl ? `${images}/buildings/${site.imgUrl}` : undefined,
      locked: hasCode && !unlocked,
      unlocked,
    }
  })
}
