import { pause } from '../../platform/pause'

const PAUSE = 2_000
const MOST = 6

/** Reads the list until a new card is on it, as long as that may take. `known`: number of cards before. */
export async function awaitNewCard(
  readCards: () => Promise<readonly unknown[]>,
  known: number,
): Promise<void> {
  for (let reads = 1; reads <= MOST; reads += 1) {
    const cards = await readCards().catch(() => [])
    if (cards.length > known) return
    if (reads < MOST) await pause(PAUSE)
  }
}
