/** Whoever has a point sees it: the bar fills to a tenth at least. */
export function shownPoints(points: number, required: number): number {
  return points > 0 ? Math.max(points, Math.ceil(required / 10)) : points
}
