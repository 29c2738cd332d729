/*
 * Starts payments on a hosted page, charges saved cards without one, and lets the page take a card
 * to keep. The records live in `hostedPayments`; a phone holds just a token made from a payment's
 * id, with which it later asks for the result or for its card.
 */
import { body, signedIn, type Family } from '../family'
import { endHostedPayment } from '../orders/hostedPayments'
import { cardsToTry } from '../site/PlayedCards'
import { pageOf } from './hostedPage'

interface Asked {
  amount: number
  currencyCode: string
  paymentMethodId: string
  token: string
}

/** Phones are told when somebody has finished on the page, and then ask for what was paid there. */
const worldlineswiss: Family = (app, site) => {
  const { hostedPayments } = site
  const linkOf = (id: string) => ({
    success: true,
    token: `token-of-${id}`,
    requestId: id,
    redirectUrl: pageOf(id),
  })
  // Undoes the token of `linkOf`. A missing token becomes an empty id, which finds no payment.
  const paymentOf = ({ token = '' }: Partial<Asked>) => hostedPayments.find(token.replace(/^token-of-/, ''))
  const paidBy = (id: string) => ({
    success: true,
    id,
    requestId: id,
    status: 'CAPTURED',
    transactionJson: { requestId: id },
  })

  app.post('/worldlineswiss/generateHostedCheckoutPageLink', async (c) => {
    const { id } = hostedPayments.begin(signedIn(c), 'worldlineswiss', await body<Asked>(c))
    return c.json(linkOf(id))
  })
  app.post('/worldlineswiss/generateHostedCheckoutPageResult', async (c) => {
    signedIn(c)
    const payment = paymentOf(await body<Asked>(c))
    // A payment that is still open gets the same answer as a declined, cancelled or unknown one.
    return c.json(payment?.end === 'paid' ? paidBy(payment.id) : { success: false })
  })
  app.post('/worldlineswiss/authorizeTransaction', async (c) => {
    const [account, asked] = [signedIn(c), await body<Asked>(c)]
    // Both ids are compared as text, so 12 matches '12'.
    const card = account.cards.worldlineswiss?.find(({ id }) => String(id) === String(asked.paymentMethodId))
    // Refusals come before `begin`, so they leave no hosted payment behind.
    if (!card || !('last4' in card) || card.last4 === cardsToTry.empty) return c.json({ success: false })
    const by = { card: `${card.brand} ${card.last4}` }
    const { id } = hostedPayments.begin(account, 'worldlineswiss', asked, by)
    // No page is shown for a saved card, so the payment is ended here, and the reply waits for
    // that.
    await endHostedPayment(site, id, 'paid')
    return c.json(paidBy(id))
  })

  app.post('/worldlineswiss/generateLinkForCardOnFile', async (c) => {
    const asked = await body<Asked>(c)
    const { id } = hostedPayments.begin(signedIn(c), 'worldlineswiss', asked, { keepsCard: true })
    return c.json(linkOf(id))
  })
  app.post('/worldlineswiss/retrieveAndPersistCardDetails', async (c) => {
    const payment = paymentOf(await body<Asked>(c))
    // `keepCard` agrees only for a reported payment of the same customer, and clears its mark, so
    // a second request adds no second card.
    return c.json({ success: hostedPayments.keepCard(signedIn(c), 'worldlineswiss', payment?.id) })
  })
}

export default worldlineswiss
