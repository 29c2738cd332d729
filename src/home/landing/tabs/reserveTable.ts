/*
 * Opens the reservation that latestSlot points to, or else picks a store that takes reservations
 * and opens its slots. Both ways record the action before they navigate.
 */
import { chooseOne } from '../../../foundation/screens/fetchLate'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'

/** Leads to today's reservation, or to a new one at an outlet with tables. */
export async function reserveTable(use: Services, life: Lifetime): Promise<void> {
  const { actions, navigation, reservations, stores, texts } = use
  const reserved = reservations.state.latestSlot?.storeId
  if (reserved) {
    actions.record('go to reserve slot edit')
    await navigation.go('app.confirm-reserve', { storeId: reserved })
    return
  }
  const choices = stores
    .getStores()
    .filter(({ reserveSlots }) => reserveSlots)
    .map(({ id, name }) => ({ id: String(id), name }))
  const title = texts.t('PLEASE_CHOOSE_A_STORE')
  // A single store is taken without a question. With none, or with no choice made, storeId is
  // empty and nothing opens.
  const storeId =
    choices.length > 1 ? await chooseOne(use, life, { title, choices, chosen: [] }) : choices[0]?.id
  if (!storeId) return
  actions.record('go to reserve slots')
  await navigation.go('app.reserve-slots', { storeId })
}
