import type { StoreRecord } from './common'
import { harbourHouse } from './harbourHouse'
import { lindenwerft } from './lindenwerft'
import { millLane } from './millLane'
import { tidewaterYard } from './tidewaterYard'

export type { StoreRecord }

/** The outlets of every site. */
export const stores = (now: Date): StoreRecord[] => [
  ...harbourHouse(now),
  ...millLane(),
  ...lindenwerft(),
  ...tidewaterYard(),
]
