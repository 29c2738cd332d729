import { html } from 'hono/html'
import type { Family } from '../family'
import { onPhone } from '../onPhone'
import { page } from '../page'
import { openSessions } from '../site/people'

/**
 * Pages for people who look at the demonstration. Links are relative: the app's server puts the backend below a folder.
 */
const addresses = {
  '_demo/basket': 'Put a filled basket on this phone',
  '_demo/favourites': 'Fill somebody’s favourites',
  '_demo/orders': 'Cook, bring, lose or repay an order',
  '_demo/dishes': 'Sell out a dish, take away a choice, or change a recipe',
  '_demo/next-order': 'Let the next order go wrong',
  '_demo/till': 'Read a customer’s code at a till',
  '_demo/slots': 'Let somebody else take the last place of a slot',
  '_demo/door': 'Open the door of a shop without tills',
  '_demo/fridge': 'Take something out of the vending fridge',
  '_demo/release': 'Release a new version of the app',
  '_demo/codes': 'Scan codes of dishes, scales and tills',
  'pages/printer': 'Look at what the printers of a kiosk have printed',
  'pages/statement': 'Read what cards and wallets have paid',
  'pages/mailbox': 'Read what the site has sent by e-mail, and everybody’s password',
}

const demo: Family = (app, site) => {
  const nameOf = (customerId: number) => {
    const { customer } = site.accounts.find((account) => account.customer.id === customerId)!
    const place = site.buildings.find(({ id }) => id === customer.building)?.name ?? 'no site yet'
    return `${customer.firstName} ${customer.lastName}, ${place}`
  }

  app.get('/_demo', (c) =>
    c.html(
      page(
        'Demonstration',
        html`<h1>Demonstration</h1>
          ${Object.entries(addresses).map(([to, text]) => html`<a href="${to}">${text}</a>`)}
          <h1>Sign in as</h1>
          ${Object.entries(openSessions).map(
            ([token, customerId]) => html`<a href="_demo/person?with=${token}">${nameOf(customerId)}</a>`,
          )}`,
      ),
    ),
  )
  /** Signs somebody in. The phone is cleared first, since the app would ask before a link replaces another customer. */
  app.get('/_demo/person', (c) => {
    const token = c.req.query('with') ?? ''
    const customerId = openSessions[token]
    // Whoever has signed out may come back.
    if (customerId && !site.sessions.seen(token)) site.sessions.start(customerId, token)
    return c.html(onPhone('Sign in', 'store.clear()', `/login?t=${encodeURIComponent(token)}`))
  })
}

export default demo
