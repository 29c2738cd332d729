import type { Family } from '../family'

const posts = ['The first mackerel is in! #harbourgrill', 'Best seat of the house: the long bench, at noon.']

/** Plays the provider of the social wall, whose script fills the place that is named like the wall. */
const wall: Family = (app) => {
  app.get('/pages/wall/embed/:siteId/:embedId', (c) => {
    const place = JSON.stringify(`flockler-embed-${c.req.param('embedId')}`)
    const script = `for (const text of ${JSON.stringify(posts)}) {
      const post = document.createElement('p')
      post.textContent = text
      document.getElementById(${place}).append(post)
    }`
    return c.body(script, 200, { 'Content-Type': 'text/javascript' })
  })
}

export default wall
