import type { Family } from '../family'

/** The demonstration recognises nothing in pictures. */
const vision: Family = (app) => {
  app.post('/vision/predict', (c) => c.json({ predictions: [] }))
  app.post('/vision/predictMultiple', (c) => c.json({ predictions: [] }))
}

export default vision
