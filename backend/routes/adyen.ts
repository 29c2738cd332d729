/*
 * Begins a hosted payment for the signed-in customer and answers with what the plugin needs: a
 * reference, the page to pay on, the sum as text and the methods, with the customer's stored cards
 * among them.
 */
import { body, signedIn, type Family } from '../family'
import { sumText } from '../sumText'
import { pageOf } from './hostedPage'

interface Asked {
  amount: number
  currencyCode: string
}

/** A provider whose plugin takes the money. It keeps the cards, too. */
const adyen: Family = (app, site) => {
  app.post('/adyen/fetchAdyenCredentials', async (c) => {
    const [account, asked] = [signedIn(c), await body<Asked>(c)]
    // The amount and currency in the answer are those that the begun payment holds, not those of
    // the request.
    const { amount, currency, id } = site.hostedPayments.begin(account, 'adyen', asked)
    // Records without `last4` are dropped. flatMap also narrows the type, so `card.last4` can be
    // read below.
    const cards = (account.cards.adyen ?? []).flatMap((card) => ('last4' in card ? card : []))
    const methods = {
      storedPaymentMethods: cards.map((card) => ({ ...card, type: 'scheme', lastFour: card.last4 })),
      paymentMethods: [{ type: 'scheme' }, { type: 'paypal' }],
    }
    const data = { reference: id, page: pageOf(id), sum: sumText(amount, currency), methods }
    return c.json({ success: true, data })
  })
}

export default adyen
