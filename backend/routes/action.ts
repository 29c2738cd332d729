import { body, type Family } from '../family'

const action: Family = (app, site) => {
  /** The app sends its actions to the partner backend and to the logs backend alike. */
  app.post('/action/recordAction', async (c) => {
    site.actions.push(await body(c))
    return c.json({ success: true })
  })
}

export default action
