/*
 * Draws the dots as signs, so that each case reads as a picture.
 */
import { expect, test } from 'vitest'
import { loyaltyDots } from './loyaltyDots'

const signs = { filled: 'o', half: '/', empty: '.' }

// With 2.5 of 3.5 points, 3.5 is rounded down to three dots, and the third stays empty because 3
// is more than 2.5.
test.each([
  [3, 1, 6, 'ooo/..'],
  [3, 0, 6, 'ooo...'],
  [7, 0, 6, 'ooooooo'],
  [0, 0, 10, '..........'],
  [0, 0, 11, ''],
  [5_000, 0, 6, ''],
  [2.5, 0, 3.5, 'oo.'],
  [3, 1, 0, ''],
] as const)('%d points and %d half one of %d: %s', (points, half, required, dots) => {
  const drawn = loyaltyDots(points, half, required).map((dot) => signs[dot])
  expect(drawn.join('')).toBe(dots)
})
