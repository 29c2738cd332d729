// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { cleanAddress, cleanBody } from './clean'
import { handleInput } from './handleInput'

test.each([
  ['<b>Two</b> coffees', 'Two coffees'],
  ['<script>alert(1)</script>Hi', 'Hi'],
  ['<img src=x onerror=alert(1)>Hi', 'Hi'],
  ['Fish & Chips', 'Fish & Chips'],
  ['Fish &amp; Chips', 'Fish & Chips'],
  ['a<b', 'a'],
  ['5 < 6 > 4', '5 < 6 > 4'],
  ['  Crème “brûlée”\n& café  ', '  Crème “brûlée”\n& café  '],
  [undefined, ''],
  [12, '12'],
])('%j is taken as %j', (input, text) => expect(handleInput(input)).toBe(text))

test.each([
  ['/x?a=1?b=2', '/x?a=1'],
  ['/x?a=a%20b&c=a+b&&d', '/x?a=a b&c=a b&d='],
  ['/x?name=%3Cb%3EM%26S%3C/b%3E&phone=%2B44', '/x?name=M%26S&phone=%2B44'],
  ['/x?ids=1,2&from=2027-01-01', '/x?ids=1,2&from=2027-01-01'],
  ['/x?', '/x?'],
  ['/x', '/x'],
])('the address %s is asked as %s', (address, asked) => expect(cleanAddress(address)).toBe(asked))

test('a body is cleaned in place at every depth, and secrets arrive as typed', () => {
  const body = {
    username: '<i>ann</i>@site.example',
    password: 'Tr4!<mydogRex9',
    password2: '&amp;',
    nested: { note: 'a<b', list: ['<b>x</b>', { text: '&lt;' }], count: 2, none: null, mfaToken: '<t>' },
  }
  cleanBody(body)
  expect(body).toEqual({
    username: 'ann@site.example',
    password: 'Tr4!<mydogRex9',
    password2: '&amp;',
    nested: { note: 'a', list: ['x', { text: '<' }], count: 2, none: null, mfaToken: '<t>' },
  })
})
