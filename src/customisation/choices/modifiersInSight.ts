/** The most modifiers that fit into a window. */
export const modifiersInSight = (): number => Math.ceil(Math.max(innerHeight, innerWidth) / 70)
