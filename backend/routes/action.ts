import { body, type Family } from '../family'

const action: Family = (app, site) => {
  /** Asked of the partner backend and of the logs backend alike. */
  app.post('/action/recordAction', async (c) => {
    site.actions.push(await body(c))
    return c.json({ success: true })
  })
}

export default action
