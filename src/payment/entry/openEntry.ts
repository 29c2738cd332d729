import type { Lifetime } from '../../foundation/screens/lifetime'
import { paymentProviders } from '../../foundation/settings/payment'
import { EntryCtrl, type EntryUses } from './EntryCtrl'
import EntrySheet from './EntrySheet.vue'
import type { Shop } from './operators'
import { showEntryCode } from './showEntryCode'

const emptyPurses = new WeakMap<Lifetime, Set<number>>()

/** Lets people into a shop without tills: something pays first, then a code opens the door. */
export async function openEntry(use: EntryUses, life: Lifetime, shop: Shop): Promise<void> {
  const { navigation, notices, platform, texts } = use
  if (needsCardFrame(use, shop)) {
    notices.toast(texts.t('THIS_FEATURE_WILL_BE_COMING_SOON'))
    return
  }
  const empty = emptyPurses.get(life) ?? new Set()
  emptyPurses.set(life, empty)
  const answer = await life.openOne(() =>
    platform.windows.open(EntrySheet, { ctrl: new EntryCtrl(use, shop, empty) }),
  )
  if (answer === 'addCard') await navigation.go(newCardScreen(use))
  else if (answer === 'addPurse') await navigation.go('app.select-payment')
  else if (answer) await showEntryCode(use, life, shop, answer)
}

const providerOf = ({ paymentProvider }: EntryUses) =>
  paymentProviders[paymentProvider.state.selectedPaymentProvider]

/** There the bank is asked in the provider's own frame, which isn't built yet. */
const needsCardFrame = (use: EntryUses, { country, deligoTag }: Shop): boolean =>
  !!deligoTag && country === 'GB' && providerOf(use) === 'FREEDOMPAY'

function newCardScreen(use: EntryUses) {
  const provider = providerOf(use)
  if (provider === 'JUDOPAY') return 'app.payment-judopay-add'
  return provider === 'FREEDOMPAY' ? 'app.payment-freedompay-add' : 'app.payment-add'
}
