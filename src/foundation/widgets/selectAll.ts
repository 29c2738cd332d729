/** Lets people type over what stands in a field that has got the focus. Safari places its cursor a moment later. */
export const selectAll = ({ target }: Event): void =>
  void setTimeout(() => (target as HTMLInputElement).select())
