import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { inScript, onPhone } from '../onPhone'
import { page } from '../page'
import { baskets, savedBaskets } from '../site/baskets'

/** Baskets to look at, without choosing dish after dish. */
const demoBasket: Family = (app, site) => {
  app.get('/_demo/basket', (c) => {
    const wanted = c.req.query('with')
    if (wanted === undefined)
      return c.html(
        page(
          'Baskets',
          html`<h1>Baskets</h1>
            <p>Sign in first. The basket replaces those that this phone keeps.</p>
            ${Object.entries(baskets).map(
              ([name, { shows }]) => html`<a href="basket?with=${name}">${shows}</a>`,
            )}`,
        ),
      )
    const basket = baskets[wanted] ?? refuse(404, 'There is no such basket')
    // As early builds kept it: not encrypted.
    const change = `store.put(${inScript(savedBaskets(site, basket))}, 'savedCartObjects')`
    return c.html(onPhone('Basket', change, `/app/store-basket/${basket.storeId}`))
  })
}

export default demoBasket
