import type { Family } from '../family'

const menu: Family = (app, site) => {
  const asked = (ids = '') => ids.split(',').map(Number)

  app.get('/menu/listV4', (c) => {
    const known = Number(c.req.query('lastUpdateTime') ?? 0)
    return c.json(
      asked(c.req.query('storeIds')).flatMap((storeId) => {
        const kitchen = site.menus.get(storeId)
        if (!kitchen) return []
        const menuHasNotUpdated = known > kitchen.changed
        return [{ storeId, menuHasNotUpdated, ...(!menuHasNotUpdated && { menu: kitchen.menu }) }]
      }),
    )
  })
  app.get('/modifier', (c) => c.json(site.menus.get(Number(c.req.query('storeId')))?.modifiers ?? []))
  app.get('/modifier/listV2', (c) =>
    c.json(asked(c.req.query('storeIds')).flatMap((id) => site.menus.get(id)?.modifiers ?? [])),
  )
  /** Meeting room id to the subcategories that may be ordered there: no room of this site is restricted. */
  app.get('/menu/MeetingRoomMenuSubcategories', (c) => c.json({}))
  /** Subcategory id to the name of its own collection point. */
  app.get('/menu/subcategoryCollectionPoints', (c) => c.json({}))
  app.get('/menuFeedback/getStoreFeedbackList', (c) => c.json([]))
}

export default menu
