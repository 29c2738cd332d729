/*
 * Serves menus and what belongs to them from the site's records, and collects customers' feedback
 * on items by outlet.
 */
import { body, signedIn, type Family } from '../family'

const menu: Family = (app, site) => {
  // '3,5' becomes [3, 5]. An empty list becomes [0], not [].
  const asked = (ids = '') => ids.split(',').map(Number)

  app.get('/menu/listV4', (c) => {
    const known = Number(c.req.query('lastUpdateTime') ?? 0)
    return c.json(
      asked(c.req.query('storeIds')).flatMap((storeId) => {
        const kitchen = site.menus.get(storeId)
        if (!kitchen) return []
        // The menu is left out only if the app's copy is newer than the last change; at equal
        // times it is sent again. Unknown outlets are skipped above.
        const menuHasNotUpdated = known > kitchen.changed
        return [{ storeId, menuHasNotUpdated, ...(!menuHasNotUpdated && { menu: kitchen.menu }) }]
      }),
    )
  })
  app.get('/modifier', (c) => c.json(site.menus.get(Number(c.req.query('storeId')))?.modifiers ?? []))
  app.get('/menu/MeetingRoomMenuSubcategories', (c) => c.json(site.roomSubcategories))
  app.get('/menu/subcategoryCollectionPoints', (c) => c.json(site.subcategoryCollectionPoints))

  const feedback = (storeId: unknown) => site.menuFeedback.get(Number(storeId)) ?? []
  app.get('/menuFeedback/getStoreFeedbackList', (c) => c.json(feedback(c.req.query('storeId'))))
  app.post('/menuFeedback/addMenuFeedback', async (c) => {
    signedIn(c)
    const { storeId = 0, menuItemId = 0 } = await body<{ storeId: number; menuItemId: number }>(c)
    // The Set keeps an item once, however often it is reported.
    site.menuFeedback.set(storeId, [...new Set([...feedback(storeId), menuItemId])])
    return c.json({ success: true })
  })
}

export default menu
