import { expect, test } from 'vitest'
import {
  calculateDistanceInMeters,
  calculateReverseWeightInGrams,
  calculateWeightInGrams,
  weightUnitToGramsRate,
} from './measures'

test('distance over the ground, latitudes first', () => {
  expect(calculateDistanceInMeters(51.5007, 40.6892, -0.1246, -74.0445)).toBeCloseTo(5_574_840, -2)
  expect(calculateDistanceInMeters(0, 0, 179.5, -179.5)).toBeCloseTo(111_195, 0)
  expect(calculateDistanceInMeters(51.5, 51.5, -0.1, -0.1)).toBe(0)
})

test('an unknown unit weighs in pounds', () => {
  expect(['lb', 'stone', '', undefined, 'g'].map(weightUnitToGramsRate)).toEqual([
    453.592, 453.592, 453.592, 453.592, 1,
  ])
})

test.each([
  [1, null, 'kg', 1000],
  [1, { weight: 2 }, 'lb', 397],
  [250, { weight: 0.05, weightScaleUnit: 'kg' }, 'g', 200],
  [100, {}, 'g', 100],
  [Number.NaN, null, 'kg', Number.NaN],
  [250, { weight: Number.NaN }, 'g', Number.NaN],
])('%d with the container %j in %s weighs %i g net', (weight, container, unit, grams) => {
  expect(calculateWeightInGrams(weight, container, unit)).toBe(grams)
})

test('the container comes on top of the net weight', () => {
  expect(calculateReverseWeightInGrams(397, { weight: 2 })).toBe(454)
  expect(calculateReverseWeightInGrams(397)).toBe(397)
})
