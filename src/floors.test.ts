/*
 * Reads the sources as text and compares the top folder of each file with those of its relative
 * imports. A smaller index in `floors` is a higher floor, so `store` may import `outlets`, but not
 * the reverse.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'

/** From the top down. What two screens share lives below both. */
const floors = [
  'shell',
  'favourites',
  'home',
  'checkout',
  'basket',
  'scan',
  'receipts',
  'engagement',
  'expressCheckout',
  'placedOrders',
  'store',
  'outlets',
  'lines',
  'customisation',
  'accounts',
  'payment',
  'ordering',
  'orders',
  'catalogue',
  'customer',
  'buildings',
  'foundation',
  'platform',
]

const source = import.meta.dirname
const advice =
  'Take what you need as an argument, raise an event, go to a screen by its route name, or move the shared part down.'

test('each folder imports only from those below it', () => {
  // Files directly in the source folder and tests are left out.
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\/.+\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'),
  )
  const upwards = files.flatMap((file) => {
    // A folder missing from the list gets -1: its own imports pass, but a listed folder that
    // imports it is reported.
    const floor = floors.indexOf(file.split('/')[0]!)
    const text = readFileSync(join(source, file), 'utf8')
    // Matches static and dynamic imports in single quotes.
    return [...text.matchAll(/(?:from|import)\s*\(?\s*'(\.[^']+)'/g)]
      .map(([, path]) => join(dirname(file), path!))
      .filter((path) => floors.indexOf(path.split('/')[0]!) < floor)
      .map((path) => `${file} imports ${path}`)
  })
  expect(upwards, advice).toEqual([])
})
