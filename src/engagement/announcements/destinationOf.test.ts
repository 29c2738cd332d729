/*
 * Runs destinationOf over screen names and addresses, with one fixed origin for the surveys.
 */
import { expect, test } from 'vitest'
import { destinationOf, type Destination } from './destinationOf'

const page = 'https://news.example/today'

// The order of checks shows here: app.announcements is an announcement with id 7, but a plain
// screen without an id. A frame needs https, so the http page opens in the browser.
test.each<[string, Record<string, unknown>, Partial<Destination> | null]>([
  ['app.share', {}, { to: 'screen' }],
  ['app.announcements', { announcementId: 7 }, { to: 'announcement', id: 7 }],
  ['app.announcements', {}, { to: 'screen' }],
  ['app.before-home', { promotionId: 3 }, { to: 'survey', id: 3 }],
  ['https://survey.example/winter', {}, { to: 'shape' }],
  [page, {}, { to: 'browser' }],
  [page, { iFrameModal: true }, { to: 'frame' }],
  ['http://news.example/today', { iFrameModal: true }, { to: 'browser' }],
  ['app.nowhere', {}, null],
  ['app.tac-accept', {}, null],
  ['', {}, null],
])('%s with %o', (target, params, destination) => {
  const found = destinationOf(target, params, 'https://survey.example')
  if (destination) expect(found).toMatchObject(destination)
  else expect(found).toBeNull()
})
