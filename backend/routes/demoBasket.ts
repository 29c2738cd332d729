import { html, raw } from 'hono/html'
import { refuse, type Family } from '../family'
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
    const saved = savedBaskets(site, basket)
    const opening = keepOnPhone('savedCartObjects', saved, `/app/store-basket/${basket.storeId}`)
    return c.html(
      page(
        'Basket',
        html`<p>One moment …</p>
          ${raw(opening)}`,
      ),
    )
  })
}

/** Writes a value where the app keeps its own in a browser, as it is, and opens the app. */
const keepOnPhone = (key: string, value: unknown, address: string) => `<script>
  const opening = indexedDB.open('keyval-store')
  opening.onupgradeneeded = () => opening.result.createObjectStore('keyval')
  opening.onsuccess = () => {
    const writing = opening.result.transaction('keyval', 'readwrite')
    writing.objectStore('keyval').put(${JSON.stringify(value).replaceAll('<', '\\u003c')}, '${key}')
    writing.oncomplete = () => location.replace('${address}')
  }
</script>`

export default demoBasket
