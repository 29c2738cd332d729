import { expect, test } from 'vitest'
import { buildSettings } from '../foundation/settings/chosen'
import { readableAsText, readableOn, themeOf, themeProperties } from './theme'

const edition = buildSettings.editions[2]!

test.each([
  [
    'the edition alone',
    {},
    { primaryHex: edition.appBaseHex, secondaryHex: '#292750', backgroundHex: 'white' },
  ],
  [
    'a building’s colour',
    { hexCode: '#1a2b3c' },
    { primaryHex: '#1a2b3c', primaryRGB: '26,43,60', bgImage: '#1a2b3c url(../img/bg.png)' },
  ],
  ['a word is no colour', { hexCode: 'blue' }, { primaryHex: edition.appBaseHex }],
  ['nor are five digits', { hexCode: '#12345' }, { primaryHex: edition.appBaseHex }],
  ['short black', { hexCode: '#000' }, { darkPrimary: true, primaryRGB: undefined }],
  ['bright yellow', { hexCode: '#FFD000' }, { brightPrimary: true }],
])('%s', (_name, building, theme) => {
  expect(themeOf(edition, building)).toMatchObject(theme)
})

test.each([
  [null, '../img/', '0 0'],
  [14.4, 'img/', '0 0'],
  [14.5, '../img/', '0 0'],
  [16.2, '../img/', '0 0'],
  [16.3, '../img/', '0 calc((-1) * (env(safe-area-inset-top) + 4.4rem))'],
])('on iOS %s, pictures lie in %s and begin at %s', (ios, folder, start) => {
  const properties = themeProperties(themeOf(edition, {}, ios), edition.appBaseHex)
  expect(properties['--bg-img-url']).toContain(`url(${folder}`)
  expect(properties['--base-bg-img-url']).toContain(`url(${folder}`)
  expect(properties['--bg-img-params']).toBe(start)
})

test('the base pattern keeps the edition’s colour, and bright colours carry dark text', () => {
  const properties = themeProperties(themeOf(edition, { hexCode: '#FFD000' }), edition.appBaseHex)
  expect(properties).toMatchObject({
    '--base-bg-img-url': `${edition.appBaseHex} url(../img/bg.png)`,
    '--button-outline-color': '#292750',
    '--on-brand': '#292750',
  })
  expect([readableOn('#c73a1d'), readableOn('#ffd000'), readableOn('#fff')]).toEqual([
    '#ffffff',
    '#292750',
    '#292750',
  ])
})

test.each([
  ['#ffe600', '#ffe600', '#292750'],
  ['#fdfaf0', '#292750', '#ffffff'],
])('buttons and switches of a site whose colour is %s are %s', (hexCode, brand, text) => {
  const properties = themeProperties(themeOf(edition, { hexCode }), edition.appBaseHex)
  expect(properties).toMatchObject({ '--brand': brand, '--on-brand': text, '--main-color': hexCode })
})

test.each([
  ['a dark colour stays as it is', '#1f6f8b', 'rgb(31, 111, 139)'],
  ['a bright one darkens until it can be read', '#ffd000', 'rgb(116, 98, 52)'],
])('as text, %s', (_name, colour, text) => {
  expect(readableAsText(colour)).toBe(text)
})
