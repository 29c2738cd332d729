/** Windows that are still opening. Alerts wait for them, since a window would cover an alert that was there first. */
const arriving = new Set<Promise<unknown>>()

export function noteArriving(window: Promise<unknown>): void {
  const forget = () => arriving.delete(window)
  arriving.add(window)
  window.then(forget, forget)
}

export async function windowsAreOpen(): Promise<void> {
  await Promise.allSettled(arriving)
}
