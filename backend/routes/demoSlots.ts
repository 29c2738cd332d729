import { html } from 'hono/html'
import { getDateString } from '../../src/foundation/values/time'
import { bookingsOf, counterPath } from '../../src/engagement/reservations/places'
import { capacityOf, liveTables } from '../../src/engagement/reservations/slots'
import type { Family } from '../family'
import { page } from '../page'

/** Somebody else books what is left of a slot, while people look at it. */
const demoSlots: Family = (app, site) => {
  const stores = site.stores.filter(({ reserveSlots }) => reserveSlots)

  app.get('/_demo/slots', (c) =>
    c.html(
      page(
        'Reservations',
        html`<h1>Take all places</h1>
          <form method="post">
            <select name="storeId" aria-label="Outlet">
              ${stores.map(({ id, name }) => html`<option value="${id}">${name}</option>`)}
            </select>
            <input name="slot" type="time" aria-label="Slot" required />
            <button>Book them</button>
          </form>`,
      ),
    ),
  )
  app.post('/_demo/slots', async (c) => {
    const { slot, storeId } = await c.req.parseBody<{ slot: string; storeId: string }>()
    const store = stores.find(({ id }) => id === Number(storeId))
    if (!store) return c.redirect('slots')
    const path = counterPath({ storeId: store.id, date: getDateString(new Date()) })
    const seating = store as Parameters<typeof capacityOf>[0]
    const tables = Object.fromEntries(liveTables(seating).map(({ id }) => [id, true]))
    const { count } = bookingsOf(await site.cloud.get(path), slot, false)
    const all = store.tableReservation
      ? { tableSlots: { [slot]: tables } }
      : { slots: { [slot]: Math.max(count, capacityOf(seating)) } }
    await site.cloud.set(path, all, { merge: true })
    return c.redirect('slots')
  })
}

export default demoSlots
