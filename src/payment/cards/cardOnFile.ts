import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { askProvider, sumOf } from '../hosted/askProvider'
import { openPaymentPage } from '../hosted/paymentPage'
import { paymentLog } from '../hosted/paymentLog'
import { paymentUpdates, type PaymentUpdate, type PaymentUpdateSource } from '../hosted/paymentUpdates'
import { PaymentWait } from '../hosted/PaymentWait'
import { saveTransaction, type Transaction } from '../hosted/transaction'

type Uses = Pick<
  Services,
  'accountBackend' | 'actions' | 'events' | 'notices' | 'platform' | 'savedCards' | 'texts'
>

/** Providers that take new cards on a page of their own. */
export type CardOnFileProvider = 'NETS' | 'WORLDLINESWISS'

interface Link {
  reference: string
  page: string
  /** By which the backend finds the card afterwards. */
  card: { netsPaymentId?: string; token?: string | true }
}

interface CardOnFile {
  name: string
  folder: string
  result: PaymentUpdateSource
  link: (reply: Record<string, string | true | undefined>) => Link | false | undefined
  transaction: (update: PaymentUpdate, link: Link) => Transaction
}

const providers: Record<CardOnFileProvider, CardOnFile> = {
  NETS: {
    name: 'Nets',
    folder: 'nets',
    result: paymentUpdates.netsCard,
    link: ({ hostedPaymentPageUrl: page, paymentId: reference }) =>
      typeof page === 'string' &&
      typeof reference === 'string' && { reference, page, card: { netsPaymentId: reference } },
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
    result: paymentUpdates.worldlineswiss,
    link: ({ redirectUrl: page, requestId: reference, success, token }) =>
      success === true &&
      typeof page === 'string' &&
      typeof reference === 'string' &&
      !!token && { reference, page, card: { token } },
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
  use: Uses,
  provider: CardOnFileProvider,
  store: Store | null,
  life: Lifetime,
): Promise<void> {
  const { [provider]: rules } = providers
  const log = paymentLog(use, rules.name, 'add card')
  log('add card')
  const { currencyCode } = sumOf({ amount: 0, store })
  const link = await askProvider(
    use,
    `/${rules.folder}/generateLinkForCardOnFile`,
    { currencyCode },
    rules.link,
    `Error fetching ${rules.name.toLowerCase()} credentials. Please try again`,
  )
  const page = link && !life.ended && openPaymentPage(use, link.page)
  if (!page) return
  const wait = new PaymentWait(use, rules.result, link, log)
  wait.follow(page)
  void wait.result.then(async (update) => {
    if (typeof update === 'string' || (await keep(use, provider, store, link, update))) return
    void use.notices.alert('Card saving unsuccessful. Please try again', use.texts.t('ERROR'))
  })
}

async function keep(
  use: Uses,
  provider: CardOnFileProvider,
  store: Store | null,
  link: Link,
  update: PaymentUpdate,
): Promise<boolean> {
  const { accountBackend, savedCards } = use
  const { folder, transaction } = providers[provider]
  if (!(await saveTransaction(use, folder, { store }, transaction(update, link)))) return false
  const known = savedCards.state[provider].length
  const reply = await accountBackend
    .post<{ success?: boolean }>(`/${folder}/retrieveAndPersistCardDetails`, link.card)
    .catch(() => null)
  // Without an answer, the list tells.
  const isTold = await savedCards.refresh(provider, true).then(
    () => true,
    () => false,
  )
  return reply ? reply.success === true : isTold && savedCards.state[provider].length > known
}
