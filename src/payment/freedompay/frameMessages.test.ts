/*
 * Checks how raw messages of a frame are read: first the bank's flag under type 16, then the other
 * types, where null means that nothing matters.
 */
import { expect, test } from 'vitest'
import { readFrameMessage } from './frameMessages'

// The empty flag in the first row doesn't end the search: '05' further on is found and lets the
// payment go on.
test.each<[data: unknown, refusal: string | null]>([
  [[{ a: { ECIFlag: '' } }, [{ eciflag: '05' }]], null],
  [{ result: { deep: [{ EciFlag: '02' }] } }, null],
  [{ nothing: 'of it' }, null],
  [undefined, null],
  [{ eciflag: '06' }, '3DS Authentication attempt not fully complete'],
  [{ eciflag: null, more: { eciFlag: '07' } }, '3DS authentication attempt failed. Code - 07'],
])('a bank that says %j', (data, refusal) => {
  expect(readFrameMessage({ type: 16, data })).toEqual({ refusal })
})

test.each<[sent: unknown, heard: object | null]>([
  [{ type: 3, data: { paymentKeys: ['a', 'b'] } }, { paymentKeys: ['a', 'b'] }],
  [{ type: 3, data: 'a' }, null],
  [{ type: 1, data: { errors: [{ message: 'No', emittedBy: '3d secure' }] } }, { errors: [{}] }],
  [{ type: 4, data: { isValid: false } }, null],
  ['height', null],
  [null, null],
])('the frame says %j', (sent, heard) => {
  // Matches in part, so `{}` stands for an error whatever its fields.
  if (heard) expect(readFrameMessage(sent)).toMatchObject(heard)
  else expect(readFrameMessage(sent)).toBeNull()
})
