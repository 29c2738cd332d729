/** Windows that are still rising. One would cover an alert that opens before it stands, and take the focus from it. */
const arriving = new Set<Promise<unknown>>()

export function tellAfter(window: Promise<unknown>): void {
  const forget = () => arriving.delete(window)
  arriving.add(window)
  window.then(forget, forget)
}

export async function windowsAreOpen(): Promise<void> {
  await Promise.allSettled(arriving)
}
