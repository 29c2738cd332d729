/*
 * Turns a tap on a store card into navigation, a question or a notice. decideEntry picks the entry
 * from the card, the connection and whether ordering is allowed, and enterStore carries it out.
 * For a closed store askClosed puts the question, and a yes runs enterStore once more with
 * knowsItIsClosed set, so that the second decision can't ask again.
 */
import { isOrderingAllowed } from '../buildings/isOrderingAllowed'
import { fetchLate } from '../foundation/screens/fetchLate'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { closedQuestion, decideEntry } from './decideEntry'
import type { StoreCard } from './storeCards'

interface Way {
  orderType: number
  from: 'list' | 'landing' | 'favourites'
}

/** Follows a tap on a store, on any screen. `knowsItIsClosed`: the person was asked, and still wants to go in. */
export async function enterStore(
  use: Services,
  life: Lifetime,
  card: StoreCard,
  to: Way,
  knowsItIsClosed = false,
): Promise<void> {
  const { chosenPlace, connection, navigation, notices, texts } = use
  const { id: storeId } = card
  // Read on each run, so a connection lost while the question was open still counts: an
  // order-ahead tap may then end in 'offline'.
  const offline = connection.isOffline
  const orderingIsAllowed = isOrderingAllowed(use)
  const entry = decideEntry(card, { ...to, offline, orderingIsAllowed, knowsItIsClosed })
  // Set before navigating, and only for the two entries that lead into the store itself. A closed
  // store gets here on the second run, after the yes.
  if (entry === 'scan' || entry === 'menu') chosenPlace.choose(card.meetingRoomId)

  if (entry === 'askClosed') {
    const enters = await askClosed(use, life, card, to)
    if (enters) await enterStore(use, life, card, to, true)
  } else if (entry === 'list') await navigation.go('app.home')
  else if (entry === 'scan') await navigation.go('app.scan', { storeId })
  else if (entry === 'menu') await navigation.go('app.store', { storeId })
  else if (entry === 'fridge') await navigation.go('app.selecta-scanner', { storeId })
  else if (entry === 'unstaffed') {
    // Loaded only when such a shop is entered. Without the module nothing opens.
    const module = await fetchLate(use, () => import('../payment/entry/openEntry'))
    await module?.openEntry(use, life, card)
  } else if (entry === 'offline') notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
  else void notices.alert(texts.t('PLEASE_SIGN_UP_TO_MAKE_AN_ORDER'), texts.t('ORDERING_NOT_ALLOWED'))
}

function askClosed(use: Services, life: Lifetime, card: StoreCard, { from, orderType }: Way) {
  const { platform, texts } = use
  const { title, offer, enter } = closedQuestion(
    { hasScanAndGo: from === 'list' && card.hasScanAndGo },
    orderType,
  )
  const closed = texts.t('_PLACE__IS_CURRENTLY_CLOSED_FOR_IMMEDIATE_PICKUP', { place: card.name })
  const message = [closed, texts.t(offer)].map((sentence) => sentence + texts.t('PERIOD')).join(' ')
  const buttons = [
    { text: texts.t('CANCEL'), answer: false, role: 'cancel' as const },
    { text: texts.t(enter), answer: true },
  ]
  return life.openOne(() => {
    let close = () => {}
    // The promise runs its callback at once, so `close` is already the real resolver when it is
    // returned below. Calling it settles the `until` that the dialog was given.
    const until = new Promise<void>((resolve) => (close = resolve))
    const answer = platform.dialogs.alert({ title: texts.t(title), message, buttons, until })
    // A dialog that ends without a button counts as a no.
    return { answer: answer.then((enters) => enters ?? false), close }
  })
}
