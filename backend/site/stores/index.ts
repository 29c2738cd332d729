/*
 * Joins the outlets of the single sites into one flat list, built anew by each call. Only Harbour
 * House is given the time; the others don't depend on it.
 */
import { providerStores } from '../providerSites'
import type { StoreRecord } from './common'
import { crewGalley } from './crewGalley'
import { harbourHouse } from './harbourHouse'
import { lighthouseQuay } from './lighthouseQuay'
import { lindenwerft } from './lindenwerft'
import { longshore } from './longshore'
import { fultonRow, mallardWorks } from './mallardWorks'
import { millLane } from './millLane'
import { signalYard } from './signalYard'
import { tidewaterYard } from './tidewaterYard'
import { wagenwerf } from './wagenwerf'

/**
 * Passed on so that other code can import the type together with the list.
 */
export type { StoreRecord }

/** The outlets of every site. */
export const stores = (now: Date): StoreRecord[] => [
  ...harbourHouse(now),
  ...millLane(),
  ...lindenwerft(),
  ...tidewaterYard(),
  ...lighthouseQuay(),
  ...crewGalley(),
  ...wagenwerf(),
  ...longshore(),
  ...signalYard(),
  ...mallardWorks(),
  ...fultonRow(),
  ...providerStores(),
]
