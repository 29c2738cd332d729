import type { Family } from '../family'

/** A value as the cloud's REST interface names it: with its type. */
function typed(value: unknown): object {
  if (value === null) return { nullValue: null }
  if (typeof value === 'string') return { stringValue: value }
  if (typeof value === 'boolean') return { booleanValue: value }
  // Whole numbers travel as texts, since they may be larger than a number of JSON.
  if (typeof value === 'number')
    return Number.isInteger(value) ? { integerValue: String(value) } : { doubleValue: value }
  if (Array.isArray(value)) return { arrayValue: { values: value.map(typed) } }
  return { mapValue: { fields: typedFields(value as object) } }
}

const typedFields = (record: object) =>
  Object.fromEntries(Object.entries(record).map(([field, value]) => [field, typed(value)]))

/** Reads one cloud document as the cloud's own REST interface gives it. */
const documents: Family = (app, site) => {
  app.get('/documents/projects/:project/databases/:database/documents/:collection/:id', async (c) => {
    const { collection, id } = c.req.param()
    const record = await site.cloud.get(`${collection}/${id}`)
    if (!record) return c.json({ error: { code: 404, status: 'NOT_FOUND' } }, 404)
    const name = c.req.path.replace('/documents/projects', 'projects')
    return c.json({ name, fields: typedFields(record) })
  })
}

export default documents
