export type LoyaltyDot = 'filled' | 'half' | 'empty'

/** The most points that can be told apart. */
const MOST = 10

/** The points towards a reward, one by one; none where there are too many. Points beyond the reward show, too. */
export function loyaltyDots(points: number, half: 0 | 1, required: number, most = MOST): LoyaltyDot[] {
  const count = Math.floor(Math.max(points, required))
  if (required <= 0 || count > most) return []
  return Array.from({ length: count }, (_, at) => {
    if (at + 1 <= points) return 'filled'
    return at + 1 <= Math.floor(points) + half ? 'half' : 'empty'
  })
}
