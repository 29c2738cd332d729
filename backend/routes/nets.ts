/*
 * Begins payments that are finished on a hosted page, and charges cards kept earlier. Each payment
 * is a record in hostedPayments, and its id ties the later steps together. To keep a card, the app
 * first gets a link for the page and afterwards sends the payment's id back to have the card
 * stored.
 */
import { body, signedIn, type Family } from '../family'
import { endHostedPayment } from '../orders/hostedPayments'
import { cardsToTry } from '../site/PlayedCards'
import { pageOf } from './hostedPage'

interface Asked {
  amount: number
  currencyCode: string
  isSwishEnabled: boolean
  paymentMethodId: string
}

/** A provider that takes money on its page, and from cards that it keeps. */
const nets: Family = (app, site) => {
  const { hostedPayments } = site
  app.post('/nets/fetchNetsCredentials/', async (c) => {
    const asked = await body<Asked>(c)
    const more = asked.isSwishEnabled ? { bankApp: 'swish://paymentrequest' } : {}
    const { id } = hostedPayments.begin(signedIn(c), 'nets', asked, more)
    return c.json({ paymentId: id, hostedPaymentPageUrl: pageOf(id) })
  })
  app.post('/nets/fetchAndChargeUnscheduledSubscription', async (c) => {
    const [account, asked] = [signedIn(c), await body<Asked>(c)]
    // Compared as text, so an id matches whether it is a number or a string.
    const card = account.cards.nets?.find(({ id }) => String(id) === String(asked.paymentMethodId))
    // No payment begins without such a card, and the answer then has no paymentId.
    if (!card || !('last4' in card)) return c.json({})
    const { id } = hostedPayments.begin(account, 'nets', asked, { card: `${card.brand} ${card.last4}` })
    // No page is involved, so the payment is ended here, before the app hears its id. A declined
    // charge returns an id as well.
    await endHostedPayment(site, id, card.last4 === cardsToTry.empty ? 'declined' : 'paid')
    return c.json({ paymentId: id })
  })

  app.post('/nets/generateLinkForCardOnFile', async (c) => {
    const { id } = hostedPayments.begin(signedIn(c), 'nets', await body<Asked>(c), { keepsCard: true })
    return c.json({ paymentId: id, hostedPaymentPageUrl: pageOf(id) })
  })
  app.post('/nets/retrieveAndPersistCardDetails', async (c) => {
    const { netsPaymentId } = await body<{ netsPaymentId: string }>(c)
    return c.json({ success: hostedPayments.keepCard(signedIn(c), 'nets', netsPaymentId) })
  })
}

export default nets
