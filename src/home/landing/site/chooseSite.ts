/*
 * Shows the joined sites in a list with the present one marked, and hands a different choice to
 * changeSite. Only the entry for another location gives true.
 */
import { chooseOne } from '../../../foundation/screens/fetchLate'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { changeSite } from './changeSite'

/**
 * A string, because the choices carry their ids as text.
 */
const ANOTHER = '-1'

/** Lets people change to a site that they have joined. True: they want to join another one. */
export async function chooseSite(use: Services, life: Lifetime): Promise<boolean> {
  const { buildings, texts } = use
  const present = String(buildings.getBuildingId())
  // If the list can't be fetched, the entry for another location still appears.
  const joined = await buildings.list().catch(() => [])
  if (life.ended) return false
  const chosen = await chooseOne(use, life, {
    title: texts.t('CHECKED_IN_AT'),
    choices: [
      { id: ANOTHER, name: texts.t('CHECK_IN_TO_ANOTHER_LOCATION') },
      ...joined.map(({ id, name = '' }) => ({ id: String(id), name })),
    ],
    chosen: [present],
  })
  if (chosen && chosen !== present && chosen !== ANOTHER) await changeSite(use, life, Number(chosen))
  return chosen === ANOTHER
}
