/*
 * Shows a survey page that is meant to sit in the app's frame, and stores the surveys that the app
 * saves. The page stays silent until a button is pressed; from then on it answers each status
 * request with the chosen value and the request's own id, by which the app can match them.
 */
import { html, raw } from 'hono/html'
import { body, signedIn, type Family } from '../family'
import { page } from '../page'

/** Has the page answer the app as its visitor has chosen. */
const answers = `
  let status = 'silent'
  for (const choice of document.querySelectorAll('button'))
    choice.addEventListener('click', () => {
      status = choice.value
      document.querySelector('output').textContent = choice.textContent
    })
  addEventListener('message', ({ data, source, origin }) => {
    if (data.type !== 'REQUEST_SURVEY_STATUS' || status === 'silent') return
    const type = status === 'done' ? 'SURVEY_STATUS' : 'SURVEY_STATUS_ERROR'
    source.postMessage({ type, source: 'shape-iframe', requestId: data.requestId, payload: { status } }, origin)
  })`

/**
 * The script treats 'done' as a completed survey and any other value as an error, so a new choice
 * here is reported as SURVEY_STATUS_ERROR.
 */
const choices = [
  ['done', 'More soup, please'],
  ['refused', 'I’d rather not say'],
] as const

/** Plays the survey platform, whose host leads to these pages. */
const shape: Family = (app, site) => {
  app.get('/pages/shape/login', (c) =>
    c.html(
      page(
        'Survey',
        html`<h1>What would you like to eat in winter?</h1>
          ${choices.map(([value, text]) => html`<button value="${value}">${text}</button>`)}
          <p>Your answer: <output>none yet</output></p>
          <script>
            ${raw(answers)}
          </script>`,
      ),
    ),
  )
  app.post('/shapeSurvey/save', async (c) => {
    signedIn(c)
    site.surveys.push(await body(c))
    return c.json({ success: true })
  })
}

export default shape
