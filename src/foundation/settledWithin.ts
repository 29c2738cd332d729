import { within } from '../platform/within'

/** Resolves when the work has ended, well or not, and after so many milliseconds at the latest. */
export const settledWithin = (milliseconds: number, work: Promise<unknown>): Promise<void> =>
  within(milliseconds, work).then(
    () => {},
    () => {},
  )
