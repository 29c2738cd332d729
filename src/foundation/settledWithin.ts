/** Resolves when the work has ended, well or not, and after so many milliseconds at the latest. */
export async function settledWithin(milliseconds: number, work: Promise<unknown>): Promise<void> {
  const ended = work.catch(() => {})
  await Promise.race([ended, new Promise((resolve) => setTimeout(resolve, milliseconds))])
}
