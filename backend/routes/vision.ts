import type { Family } from '../family'

/** Recognises nothing: the demonstration has no eyes. */
const vision: Family = (app) => {
  app.post('/vision/predict', (c) => c.json({ predictions: [] }))
  app.post('/vision/predictMultiple', (c) => c.json({ predictions: [] }))
}

export default vision
