/** Resolves after so many milliseconds. What ends with a screen takes its lifetime's own. */
export const pause = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds))
