import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'
import { favourites, markFavourites } from '../site/favourites'

/** Hearts by the dozen, without a tap on each. */
const demoFavourites: Family = (app, site) => {
  app.get('/_demo/favourites', (c) =>
    c.html(
      page(
        'Favourites',
        html`<h1>Favourites</h1>
          <p>The app knows of them when it starts the next time.</p>
          <form method="post">
            ${Object.entries(favourites).map(
              ([name, { shows }]) =>
                html`<button name="of" value="${name}">${name}<small>${shows}</small></button>`,
            )}
          </form>`,
      ),
    ),
  )
  app.post('/_demo/favourites', async (c) => {
    const { of } = await c.req.parseBody()
    markFavourites(site, (typeof of === 'string' && favourites[of]) || refuse(404, 'There is no such person'))
    return c.redirect('favourites')
  })
}

export default demoFavourites
