/** The row that the arrow keys reach next; -1 is none, before the first row and after the last. */
export function nextRow(key: 'ArrowDown' | 'ArrowUp', row: number, count: number): number {
  const next = key === 'ArrowDown' ? row + 1 : row - 1
  if (next < -1) return count - 1
  return next < count ? next : -1
}
