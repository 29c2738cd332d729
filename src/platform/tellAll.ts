/** One listener's error is its own: it is reported like any other, and the rest still hear what there is to tell. */
export function tellAll<Told extends unknown[]>(
  listeners: Iterable<(...told: Told) => void>,
  ...told: Told
): void {
  for (const tell of listeners)
    try {
      tell(...told)
    } catch (error) {
      queueMicrotask(() => {
        throw error
      })
    }
}
