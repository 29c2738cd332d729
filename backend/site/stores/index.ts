import type { StoreRecord } from './common'
import { harbourHouse } from './harbourHouse'
import { lindenwerft } from './lindenwerft'
import { millLane } from './millLane'

export type { StoreRecord }

/** The outlets of every site. */
export const stores = (now: Date): StoreRecord[] => [...harbourHouse(now), ...millLane(), ...lindenwerft()]
