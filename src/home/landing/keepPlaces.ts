/**
 * What somebody is about to tap doesn't move: those that showed first stay in their places for a visit, with what is
 * known of them now. Others come at the next one.
 */
export const keepPlaces = <One>(
  shown: readonly (string | number)[] | null,
  now: readonly One[],
  idOf: (one: One) => string | number,
): One[] => (shown ? shown.flatMap((id) => now.find((one) => idOf(one) === id) ?? []) : [])
