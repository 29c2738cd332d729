/**
 * Lets people type over what stands in a field that has got the focus. Safari places its cursor a moment later. Whoever
 * has gone on by then keeps the focus where they are.
 */
export function selectAll({ target }: Event): void {
  const field = target as HTMLInputElement
  setTimeout(() => document.activeElement === field && field.select())
}
