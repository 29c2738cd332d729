import { expect, test } from 'vitest'
import { generateSmallUUID, generateUUID } from './ids'

test('identifiers have their form and never repeat', () => {
  const long = Array.from({ length: 500 }, generateUUID)
  const small = Array.from({ length: 500 }, generateSmallUUID)
  for (const id of long)
    expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89a-f][\da-f]{3}-[\da-f]{12}$/)
  for (const id of small) expect(id).toMatch(/^[\da-f]{8}$/)
  expect(new Set(long).size + new Set(small).size).toBe(1000)
})
