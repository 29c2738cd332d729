/**
 * Keeps the entries that showed first in their places, so that nothing moves under a finger. Their content is that of
 * now, and new entries show at the next visit.
 */
export const keepPlaces = <One>(
  shown: readonly (string | number)[] | null,
  now: readonly One[],
  idOf: (one: One) => string | number,
): One[] => (shown ? shown.flatMap((id) => now.find((one) => idOf(one) === id) ?? []) : [])
