import { html, raw } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'
import { baskets, savedBaskets } from '../site/baskets'
import { openSessions } from '../site/people'

/** For people who look at the demonstration. Links are relative: the app's server puts the backend below a folder. */
const addresses = {
  '_demo/basket': 'Put a filled basket on this phone',
  '_demo/order': 'Move Maya’s running order one step on',
  'pages/mailbox': 'Read what the site has sent by e-mail, and everybody’s password',
}

const demo: Family = (app, site) => {
  app.get('/_demo', (c) =>
    c.html(
      page(
        'Demonstration',
        html`<h1>Demonstration</h1>
          ${Object.entries(addresses).map(([to, text]) => html`<a href="${to}">${text}</a>`)}
          <h1>Sign in as</h1>
          ${Object.keys(openSessions).map((token) => html`<a href="/login?t=${token}">${nameOf(token)}</a>`)}`,
      ),
    ),
  )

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
    return c.html(
      page(
        'Basket',
        html`<p>One moment …</p>
          ${raw(
            keepOnPhone(
              'savedCartObjects',
              savedBaskets(site, basket),
              `/app/store-basket/${basket.storeId}`,
            ),
          )}`,
      ),
    )
  })
}

const nameOf = (token: string) => {
  const name = token.split('-').at(-1) ?? ''
  return name.charAt(0).toUpperCase() + name.slice(1)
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

export default demo
