import type { StoreCard } from './storeCards'

export interface StoreLists {
  main: StoreCard[]
  /** Stores that only show their menus, in a row of their own where there are several of each. */
  viewOnly: StoreCard[]
}

type Sort = (cards: readonly StoreCard[]) => StoreCard[]

/** `mixed`: the order holds for all cards of the main list; else view-only ones come last. */
export function arrangeCards(cards: readonly StoreCard[], sort: Sort, mixed: boolean): StoreLists {
  const main = cards.filter((card) => !card.hasViewOnly)
  const viewOnly = cards.filter((card) => card.hasViewOnly)
  if (main.length > 1 && viewOnly.length > 1)
    return {
      main: sort(main),
      viewOnly: viewOnly.map((card) => ({ ...card, label: '', isStoreOpen: true, slot: null })),
    }
  return { main: mixed ? sort([...main, ...viewOnly]) : [...sort(main), ...viewOnly], viewOnly: [] }
}
