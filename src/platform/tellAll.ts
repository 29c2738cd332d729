/** Calls all listeners. The error of one is reported like any other, and doesn't keep the rest from hearing. */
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
