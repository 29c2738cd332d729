import type { Services } from '../../foundation/services'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { goToNewCard } from '../cards/goToNewCard'
import { EntryCtrl } from './EntryCtrl'
import EntrySheet from './EntrySheet.vue'
import type { Shop } from './operators'
import { showEntryCode } from './showEntryCode'

/** The purses that were found empty, for each screen as long as people are on it. */
const emptyOn = new WeakMap<Lifetime, Set<number>>()

/** Lets people into a shop without tills: something pays first, then a code opens the door. */
export async function openEntry(use: Services, life: Lifetime, shop: Shop): Promise<void> {
  const { navigation, paymentProvider, platform } = use
  const emptyPurses = emptyOn.get(life) ?? new Set()
  emptyOn.set(life, emptyPurses)
  const answer = await life.openOne(() => {
    const ctrl = new EntryCtrl(use, life, shop, emptyPurses)
    return platform.windows.open(EntrySheet, { ctrl }, { dismissible: async () => !ctrl.busy.now })
  })
  if (answer === 'addCard') goToNewCard(use, paymentProvider.provider)
  else if (answer === 'addPurse') await navigation.go('app.select-payment')
  else if (answer) await showEntryCode(use, life, shop, answer)
}
