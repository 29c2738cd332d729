import type { Family } from '../family'

const numbers = (version: string) => version.split('.').map(Number)

/** Whether a build is at least as new as the oldest one that may still be used. */
function current(version: string, oldest: string): boolean {
  const needed = numbers(oldest)
  const given = numbers(version)
  const at = needed.findIndex((number, index) => number !== (given[index] ?? 0))
  return at < 0 || (given[at] ?? 0) > needed[at]!
}

const version: Family = (app, site) => {
  app.get('/version', (c) =>
    c.json({
      latest: current(c.req.header('Version') ?? '', site.versions.oldest),
      url: site.partner.record.website,
    }),
  )
  app.get('/version/latest', (c) =>
    c.json({ latest: site.versions.latest, url: site.partner.record.website }),
  )
}

export default version
