import { expect, test } from 'vitest'
import { tokenInAddress, tokenInAssertion } from './issuerTokens'

test.each([
  ['?token=abc&state=1', 'abc&state=1'],
  ['?token=abc&token=def', 'abc&'],
  ['?token=', null],
  ['?ssoValidation=%7B%22DSKey%22%3A%22k7%22%7D', 'k7'],
  ['?ssoValidation={"DSKey":"k7"}', 'k7'],
  ['?ssoValidation=%7B%22DSKey%22%3A7%7D', '7'],
  ['?ssoValidation=null', null],
  ['?ssoValidation=k7', null],
  ['?ssoValidation=%', null],
  ['?token=a&ssoValidation={"DSKey":"k7"}', 'a&ssoValidation={"DSKey":"k7"}'],
  ['?SKEY=abc&state=1', 'abc'],
  ['?state=1&skey=abc', null],
  ['?skey=', null],
  ['', null],
])('the address %s carries %s', (query, token) => {
  expect(tokenInAddress(`https://issuer.example/done${query}`)).toBe(token)
})

test.each([
  ['<pre>&lt;AccessToken&gt;x1&lt;/AccessToken&gt;</pre>', 'x1'],
  ['AccessToken&gt;x1&lt;/', 'x1'],
  ['AccessToken&gt;&lt;/AccessToken&gt;', null],
  ['AccessToken&gt;x1', null],
  ['<AccessToken>x1</AccessToken>', null],
])('the assertion %s holds %s', (markup, token) => expect(tokenInAssertion(markup)).toBe(token))
