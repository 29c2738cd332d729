import type { SavedCardsService } from '../cards/savedCardsService'

const PAUSE = 2_000
const MOST = 6

/** Reads the list until a new card is on it, as long as that may take. `known`: so many were there before. */
export async function awaitNewCard(
  savedCards: Pick<SavedCardsService, 'refresh'>,
  known: number,
): Promise<void> {
  for (let reads = 1; reads <= MOST; reads += 1) {
    const cards = await savedCards.refresh('FREEDOMPAY', true).catch(() => [])
    if (cards.length > known) return
    if (reads < MOST) await new Promise((resolve) => setTimeout(resolve, PAUSE))
  }
}
