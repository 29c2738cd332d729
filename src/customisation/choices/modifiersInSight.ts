/** The most modifiers that a window shows at once: above them there are at least picture and name. */
export const modifiersInSight = (): number => Math.ceil(Math.max(innerHeight, innerWidth) / 70)
