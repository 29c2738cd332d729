import { expect, test } from 'vitest'
import { answerPath } from './answerPath'

const document = '0b1f7c52-9a7e-4c4e-8d1a-3f5b6c7d8e9f'

test('a page answers in the document that the app has named', () => {
  expect(answerPath(`?docId=${document}&collectionName=ssoTokens`, 'ssoTokens')).toBe(`ssoTokens/${document}`)
})

test.each([
  `?docId=${document}&collectionName=trades`,
  `?docId=${document}`,
  '?docId=12&collectionName=ssoTokens',
  `?docId=${document}/x/${document}&collectionName=ssoTokens`,
  '',
])('nothing is written for the address %s', (query) => {
  expect(() => answerPath(query, 'ssoTokens')).toThrow('no document')
})
