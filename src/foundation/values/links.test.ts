import { describe, expect, test } from 'vitest'
import {
  linkTarget,
  matchAndConvertBase64ToHtmlImage,
  matchFullUrl,
  matchMarkDownUrl,
  queryToObject,
  routeMatch,
} from './links'

const address = 'https://www.example.com/menu/today?day=mon&meal=lunch#top'

describe('a text that is one address', () => {
  test.each([
    [address, true],
    ['example.co.uk', true],
    ['https://kitchen.technology/today', true],
    ['app.store-checkout', true],
    ['https://www.example.COM/menu', true],
    [`See ${address}`, false],
    [`${address} `, false],
    ['Lunch is ready.', false],
    ['', false],
  ])('%j: %s', (text, whole) => {
    expect(matchFullUrl(text)).toBe(whole ? text : '')
  })
})

describe('a rich text that is one link', () => {
  test.each([
    [`<p><a href="${address}">Today's menu</a></p>`, address],
    [`<p><a target='_blank' href='${address}' class="link"><b>Menu</b></a></p>`, address],
    ['<p><a href="https://example.com/our menu">Menu</a></p>', 'https://example.com/our%20menu'],
    [`[Today's menu](${address})`, address],
    ['<p><a href="app.redeem">Redeem</a></p>', 'app.redeem'],
    [`<p>See <a href="${address}">this</a></p>`, ''],
    [`<p><a href="${address}">this</a> now</p>`, ''],
    [`<p><a href="${address}">this</a><a href="${address}">that</a></p>`, ''],
    [`<p><a href="${address}"></a></p>`, ''],
    ['<p><a href="javascript:alert(1)">this</a></p>', ''],
    ['', ''],
  ])('%s', (text, link) => {
    expect(matchMarkDownUrl(text)).toBe(link)
  })
})

test('the first picture written out in markdown becomes an image', () => {
  const picture = '![](data:image/png;base64,iVBORw0KGgo=)'
  const image = '<img src="data:image/png;base64,iVBORw0KGgo=">'
  expect(matchAndConvertBase64ToHtmlImage(`New: ${picture} Enjoy`)).toBe(`New: ${image} Enjoy`)
  expect(matchAndConvertBase64ToHtmlImage(`${picture}"${picture}`)).toBe(`${image}"${picture}`)
  expect(matchAndConvertBase64ToHtmlImage('![](https://example.com/a.png)')).toBe(
    '![](https://example.com/a.png)',
  )
})

test('parameters of an address stay as written', () => {
  expect(queryToObject('x?a=1&b=&c&&d=%20&a=2=3')).toEqual({ a: '2', b: '', c: undefined, d: '%20' })
  expect(queryToObject('a=1')).toEqual({ a: '1' })
  expect(queryToObject('')).toEqual({})
})

test.each([
  ['/store/:storeId', '/store/12', { storeId: '12' }],
  ['/store/:storeId/item/:itemId', '/store/12/item/7', { storeId: '12', itemId: '7' }],
  ['/store/:storeId', '/store/12/x', false],
  ['/store/:storeId', '/basket/12', false],
  ['/home', '/home', {}],
  ['/store/:storeId', '/store/:storeId', {}],
  ['/home', '', false],
])('the pattern %s on the path %s', (pattern, path, found) => {
  expect(routeMatch(pattern, path)).toEqual(found)
})

test.each([
  [address, 'inApp', address],
  ['HTTPS://example.com', 'inApp', 'HTTPS://example.com'],
  ['market://details?id=1', 'system', 'market://details?id=1'],
  ['https://example.com/?to=market://details', 'system', 'https://example.com/?to=market://details'],
  ['mailto:kitchen@example.com', 'system', 'mailto:kitchen@example.com'],
  ['example.com', 'system', 'http://example.com'],
  ['javascript:alert(1)//market://', 'system', 'http://javascript:alert(1)//market://'],
])('%s opens in the browser %s', (link, where, opened) => {
  expect(linkTarget(link)).toEqual({ address: opened, where })
})
