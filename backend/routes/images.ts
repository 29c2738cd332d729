/*
 * Serves a picture for the last part of a path under /images/, whatever folder stands before it.
 * The name is looked up in turn among scenes, markers, letters and plain pictures, and the first
 * match answers. Plain pictures go out as webp files of the emoji package; the other kinds are SVG
 * drawn anew for each request, with load fetching the bytes that scenes and markers embed. An
 * unknown name goes on to the next handler.
 */
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import type { Family } from '../family'
import { letters, markers, pictures, scenes, type PictureName } from '../site/pictures'

/**
 * The package is found through its package.json, so the folder is right wherever it has been
 * installed.
 */
const assets = join(
  dirname(createRequire(import.meta.url).resolve('@lobehub/fluent-emoji-3d/package.json')),
  'assets',
)

const load = (name: PictureName) => readFile(join(assets, `${pictures[name]}.webp`))

/** A picture that stands inside another one can't load further files, so it carries them. */
async function draw({ panel, shows }: (typeof scenes)[keyof typeof scenes]): Promise<string> {
  // Each place takes the picture at the same index in shows, so a scene needs three of them.
  const places = [
    { x: 24, y: 18, size: 94 },
    { x: 114, y: 14, size: 132 },
    { x: 250, y: 44, size: 92 },
  ]
  // Promise.all keeps the order of the places, and later images paint over earlier ones: the first
  // reaches x = 118 and the second begins at 114.
  const parts = await Promise.all(
    places.map(async ({ x, y, size }, at) => {
      const data = (await load(shows[at]!)).toString('base64')
      return `<image x="${x}" y="${y}" width="${size}" height="${size}" href="data:image/webp;base64,${data}"/>`
    }),
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 160"><rect width="360" height="160" fill="${panel}"/>${parts.join('')}</svg>`
}

async function drawMarker({ colour, shows }: (typeof markers)[string]): Promise<string> {
  const data = shows && (await load(shows)).toString('base64')
  // The pin's tip is at y = 63, and its image, 22 wide from 9, is centred on the disc at 20.
  // Without a picture the marker is a plain dot.
  const shape = shows
    ? `<path d="M20 63C10 44 1 34 1 20a19 19 0 0 1 38 0c0 14-9 24-19 43z" fill="${colour}"/><circle cx="20" cy="20" r="15" fill="white"/>`
    : `<circle cx="20" cy="32" r="16" fill="${colour}" stroke="white" stroke-width="5"/>`
  const image = data
    ? `<image x="9" y="9" width="22" height="22" href="data:image/webp;base64,${data}"/>`
    : ''
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 64" width="40" height="64">${shape}${image}</svg>`
}

const drawLetters = (words: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><circle cx="20" cy="20" r="19" fill="#8a5a00"/><text x="20" y="21" fill="white" font-family="sans-serif" font-weight="700" font-size="${words.length > 2 ? 15 : 19}" text-anchor="middle" dominant-baseline="central">${words}</text></svg>`

/** The app asks for a picture in the folder of its use; its name alone says which one it is. */
const images: Family = (app) => {
  app.get('/images/*', async (c, next) => {
    // Everything from the first dot is dropped, so 'soup.png' and 'soup.webp' both ask for 'soup'.
    const name = c.req.path.split('/').pop()!.split('.')[0]!
    c.header('Cache-Control', 'public, max-age=86400')
    if (name in scenes)
      return c.body(await draw(scenes[name as keyof typeof scenes]), 200, { 'Content-Type': 'image/svg+xml' })
    if (markers[name])
      return c.body(await drawMarker(markers[name]), 200, { 'Content-Type': 'image/svg+xml' })
    if (name in letters)
      return c.body(drawLetters(letters[name as keyof typeof letters]), 200, {
        'Content-Type': 'image/svg+xml',
      })
    if (name in pictures)
      return c.body(await load(name as PictureName), 200, { 'Content-Type': 'image/webp' })
    return next()
  })
}

export default images
