import { body, refuse, signedIn, type Family } from '../family'
import { toggled } from '../site/lists'

const store: Family = (app, site) => {
  const storeOf = (id: unknown) =>
    site.stores.find((one) => one.id === Number(id)) ?? refuse(404, 'No such outlet')

  app.get('/store/listV2', (c) => c.json(site.stores))
  app.post('/store/retrieve', async (c) => c.json(storeOf((await body<{ storeId: number }>(c)).storeId)))
  app.get('/store/getFavourites', (c) => c.json(signedIn(c).favouriteStores))
  app.post('/store/updateFavourite', async (c) => {
    const { storeId, favourite = false } = await body<{ storeId: number; favourite: boolean }>(c)
    const account = signedIn(c)
    account.favouriteStores = toggled(account.favouriteStores, storeOf(storeId).id, favourite)
    return c.json({ success: true })
  })
}

export default store
