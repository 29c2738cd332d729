import type { Lifetime } from '../../foundation/screens/Lifetime'
import { goToNewCard } from '../cards/goToNewCard'
import { EntryCtrl, type EntryUses, type EntryVisit } from './EntryCtrl'
import EntrySheet from './EntrySheet.vue'
import type { Shop } from './operators'
import { showEntryCode } from './showEntryCode'

/** The visit on each screen, as long as people are on it. */
const visits = new WeakMap<Lifetime, EntryVisit>()

/** Lets people into a shop without tills: something pays first, then a code opens the door. */
export async function openEntry(use: EntryUses, life: Lifetime, shop: Shop): Promise<void> {
  const { navigation, paymentProvider, platform } = use
  const visit = visits.get(life) ?? { emptyPurses: new Set() }
  visits.set(life, visit)
  const answer = await life.openOne(() => {
    const ctrl = new EntryCtrl(use, life, shop, visit)
    return platform.windows.open(EntrySheet, { ctrl }, { dismissible: async () => !ctrl.busy.now })
  })
  if (answer === 'addCard') goToNewCard(use, paymentProvider.provider)
  else if (answer === 'addPurse') await navigation.go('app.select-payment')
  else if (answer) await showEntryCode(use, life, shop, answer)
}
