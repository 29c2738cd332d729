/** The list with `entry` in it once, or without it. */
export function toggled<T>(list: readonly T[], entry: T, wanted: boolean): T[] {
  const others = list.filter((other) => other !== entry)
  return wanted ? [...others, entry] : others
}
