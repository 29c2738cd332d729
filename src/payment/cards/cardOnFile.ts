/*
 * Has a new card taken on a provider's own page and then stored for the customer. addCardOnFile
 * asks the backend for a link, opens its page and hands it to a PaymentWait; its promise settles
 * without waiting for the person to finish. When the outcome arrives, keep records the transaction
 * first and then asks the backend to fetch and store the card. What differs between providers sits
 * in one table, and the Link carries the reference and the card's key from the first step to the
 * last.
 */
import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { askProvider, sumToPay, type Refusals } from '../hosted/askProvider'
import { openPaymentPage } from '../hosted/paymentPage'
import { paymentLog, type PaymentLog } from '../hosted/paymentLog'
import type { PaymentUpdate, PaymentUpdateSource } from '../hosted/paymentUpdates'
import { PaymentWait } from '../hosted/PaymentWait'
import { saveTransaction, type Transaction } from '../hosted/transaction'
import { netsUpdates } from '../nets/netsUpdates'
import { worldlineswissUpdates } from '../worldlineswiss/worldlineswissUpdates'

/** Providers that take new cards on a page of their own. */
export type CardOnFileProvider = 'NETS' | 'WORLDLINESWISS'

interface Link {
  reference: string
  page: string
  /** Key by which the backend finds the card afterwards. */
  card: { netsPaymentId?: string; token?: string | true }
}

interface LinkReply {
  success?: boolean
  hostedPaymentPageUrl?: string
  paymentId?: string
  redirectUrl?: string
  requestId?: string
  token?: string | true
}

interface CardOnFile {
  name: string
  folder: string
  result: PaymentUpdateSource
  /** Words for people when the provider's page can't be had. */
  noPage: Refusals
  /**
   * Gives something falsy when the reply lacks a field that the later steps need.
   */
  link: (reply: LinkReply) => Link | false | undefined | ''
  transaction: (update: PaymentUpdate, link: Link) => Transaction
}

const cardsOnFile: Record<CardOnFileProvider, CardOnFile> = {
  NETS: {
    name: 'Nets',
    folder: 'nets',
    result: netsUpdates.newCard,
    noPage: 'ERROR_FETCHING_NETS_CREDENTIALS',
    // Nets sends a single id, so it serves as the reference and as the card's key alike.
    link: ({ hostedPaymentPageUrl: page, paymentId: reference }) =>
      page && reference && { reference, page, card: { netsPaymentId: reference } },
    // Status and payment response come from the update, while the id is the link's.
    transaction: ({ record, state }, { reference }) => ({
      transactionJson: { paymentResponse: record.transactionJson },
      transactionId: reference,
      amount: 10,
      status: state,
    }),
  },
  WORLDLINESWISS: {
    name: 'Worldlineswiss',
    folder: 'worldlineswiss',
    result: worldlineswissUpdates,
    noPage: {
      unusable: 'CARD_ON_FILE_URL_NOT_FOUND',
      failed: 'ERROR_FETCHING_URL_FOR_CARD_ON_FILE',
    },
    // The token has to be there already, since the card is fetched by it later; a successful reply
    // without a token gives no link.
    link: ({ redirectUrl: page, requestId: reference, success, token }) =>
      success && page && reference && token && { reference, page, card: { token } },
    // The update goes unused: the token from the link stands for the card, and the status is
    // fixed.
    transaction: (_update, { card, reference }) => ({
      transactionJson: { paymentResponse: { worldlineswissToken: card.token } },
      transactionId: reference,
      amount: 0,
      status: 'TOKENISATION',
    }),
  },
}

/** Opens the page on which a provider takes a new card. The card is kept whatever screen shows by then. */
export async function addCardOnFile(
  use: Services,
  provider: CardOnFileProvider,
  store: Store | null,
  life: Lifetime,
): Promise<void> {
  const { [provider]: rules } = cardsOnFile
  const log = paymentLog(use, rules.name, 'add card')
  log('add card')
  // The sum is zero, as just its currency goes into the request.
  const { currencyCode } = sumToPay({ amount: 0, store })
  const link = await askProvider(
    use,
    `/${rules.folder}/generateLinkForCardOnFile`,
    { currencyCode },
    rules.link,
    rules.noPage,
  )
  log(`generateLinkForCardOnFile ${link ? 'response' : 'error'}`, !link)
  // A screen that ended while the link was being fetched opens no page. Past this point `life`
  // isn't consulted any more.
  const page = link && !life.ended && openPaymentPage(use, link.page)
  if (!page) return
  const logThis = paymentLog(use, rules.name, 'add card', link.reference)
  logThis('listen for updates')
  // Taken before the wait, so that an alert about this card doesn't reach somebody who has signed
  // in meanwhile.
  const isSameCustomer = use.session.watch()
  const wait = new PaymentWait(use, rules.result, link, logThis)
  wait.follow(page)
  void wait.result.then(async (update) => {
    logThis('cancel{}Listener')
    // A text in place of an update ends the matter without an alert. Otherwise keep runs, and a
    // false from it leads on to the alert.
    if (typeof update === 'string' || (await keep(use, provider, store, link, update, logThis))) return
    if (isSameCustomer())
      void use.notices.alert(use.texts.t('CARD_SAVING_UNSUCCESSFUL'), use.texts.t('ERROR'))
  })
}

/**
 * Resolves to whether the card was stored. A transaction that can't be saved ends it before the
 * backend is asked for the card.
 */
async function keep(
  use: Services,
  provider: CardOnFileProvider,
  store: Store | null,
  link: Link,
  update: PaymentUpdate,
  log: PaymentLog,
): Promise<boolean> {
  const { accountBackend, savedCards } = use
  const { folder, transaction } = cardsOnFile[provider]
  const isSaved = await saveTransaction(use, folder, { store }, transaction(update, link))
  log(`saveTransaction ${isSaved ? 'response' : 'error'}`, !isSaved)
  if (!isSaved) return false
  // Counted before the refresh, which may lengthen the list.
  const known = savedCards.state[provider].length
  const reply = await accountBackend
    .post<{ success?: boolean }>(`/${folder}/retrieveAndPersistCardDetails`, link.card)
    .catch(() => null)
  log(`retrieveAndPersistCardDetails ${reply ? 'response' : 'error'}`, !reply)
  // The list tells whether the card was kept, where no answer came.
  const isTold = await savedCards.refresh(provider, true).then(
    () => true,
    () => false,
  )
  // An answer decides by itself. Without one, the refresh must have succeeded and the list have
  // grown: from 1 known card to 2 gives true, while 1 and still 1, or a failed refresh, gives
  // false.
  return reply ? reply.success === true : isTold && savedCards.state[provider].length > known
}
