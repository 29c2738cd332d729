import { signedIn, type Family } from '../family'

/** Orders: nobody has ordered yet. */
const trade: Family = (app) => {
  app.post('/trade/latest', (c) => {
    signedIn(c)
    return c.json(null)
  })
  app.get('/trade/tradesMenuItemLevels', (c) => c.json([]))
  app.get('/trade/lastOrderedMenuItemLevels', (c) => c.json([]))
  app.get('/trade/getFavouriteOrder', (c) => c.json({}))
  app.get('/trade/timeSaved', (c) => c.json({}))
}

export default trade
