import Fuse from 'fuse.js/basic'

/**
 * Settings of the fuzzy search: it finds "margerita" in "Pizza Margherita", wherever it stands. A threshold of 0 would
 * want an exact match, 1 take anything.
 */
const howAlike = { minMatchCharLength: 3, threshold: 0.2, ignoreLocation: true, findAllMatches: true }

export function matchesFuzzily(text: string, texts: readonly unknown[]): boolean {
  return texts.some(
    (candidate) => typeof candidate === 'string' && Fuse.match(text, candidate, howAlike).isMatch,
  )
}
