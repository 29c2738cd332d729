import { html } from 'hono/html'
import type { Family } from '../family'
import { onPhone } from '../onPhone'
import { page } from '../page'

/** Events that the customer doesn't cause: a door opens, and a new build is released. */
const demoDoors: Family = (app, site) => {
  app.get('/_demo/door', (c) => {
    const waiting = [...site.doors].map(
      ([visit, name]) => html`<button name="visit" value="${visit}">Let ${name} in</button>`,
    )
    return c.html(
      page(
        'Doors',
        html`<h1>Doors</h1>
          ${waiting.length ? html`<form method="post">${waiting}</form>` : html`<p>Nobody waits.</p>`}`,
      ),
    )
  })
  app.post('/_demo/door', async (c) => {
    const { visit } = await c.req.parseBody()
    if (typeof visit === 'string' && site.doors.delete(visit))
      await site.cloud.set(`aifi/${visit}`, { entered: true })
    return c.redirect('door')
  })

  /** Releases a new build. The phone then seems to have had an older one until now. */
  app.get('/_demo/release', (c) => {
    site.versions.latest = '99.0.0'
    site.updateAnnouncements = [
      {
        title: 'Your usual, one tap away',
        description: 'What you ordered lately stands on your first screen now, ready for the next time.',
      },
    ]
    return c.html(onPhone('A new version', "store.delete('lastVersion')", '/app/before-home'))
  })
}

export default demoDoors
