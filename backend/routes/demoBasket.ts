import { html } from 'hono/html'
import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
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
            )}
            <a href="basket?with=lunch,coffee,grill">Harbour House: three baskets that were left</a>`,
        ),
      )
    const several = wanted.split(',').map((name) => baskets[name] ?? refuse(404, 'There is no such basket'))
    const [basket] = several
    // The list is that of early builds, which didn't encrypt it.
    const change = `store.put(${inScript(several.flatMap((one) => savedBaskets(site, one)))}, 'savedCartObjects')`
    if (several.length > 1) return c.html(onPhone('Baskets', change, '/app/incomplete-baskets'))
    const { buildingId } = site.stores.find(({ id }) => id === basket!.storeId)!
    const isFreeIssue = site.buildings.find(({ id }) => id === buildingId)?.isFreeIssue
    if (basket!.orderType === ORDER_TYPE.scanAndGo)
      return c.html(onPhone('Basket', change, `/app/home/scan?storeId=${basket!.storeId}`))
    const screen = isFreeIssue ? 'store-checkout' : 'store-basket'
    return c.html(onPhone('Basket', change, `/app/${screen}/${basket!.storeId}`))
  })
}

export default demoBasket
