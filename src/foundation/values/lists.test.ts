import { expect, test } from 'vitest'
import { getTimes, idFilterComparator, oneActive, shallowUniqueArray, unique, uniqueArray } from './lists'

const jersey = { id: 66, codes: ['44'] }
const britain = { id: 17, codes: ['44'] }
const britainAgain = { id: 17, codes: ['44', '0044'] }

test('repeats go, the first of each stays in its place', () => {
  expect(shallowUniqueArray([3, 1, 3, '3', 1])).toEqual([3, 1, '3'])
  expect(uniqueArray([jersey, britain, britainAgain], 'id')).toEqual([jersey, britain])
  expect(uniqueArray([jersey, { ...jersey }])).toHaveLength(2)
  expect(unique([jersey, { ...jersey }])).toEqual([jersey])
  expect(unique([jersey, britain, britainAgain], 'codes')).toEqual([jersey, britainAgain])
  expect(unique([4, 4, 5], 'id')).toEqual([4, 5])
})

test('what is no list, and a list that is to stay, come back as they are', () => {
  const list = [1, 1]
  expect(unique(list, false)).toBe(list)
  expect([uniqueArray(null), shallowUniqueArray('aa'), unique(undefined, 'id')]).toEqual([
    null,
    'aa',
    undefined,
  ])
})

test('ids match whether number or text, and only as a whole', () => {
  expect(idFilterComparator(5, '5')).toBe(true)
  expect(idFilterComparator(5, '55')).toBe(false)
})

test('exactly one active element', () => {
  const [on, off] = [{ isActive: true }, { isActive: false }]
  expect([[], [off], [off, on, {}], [on, on]].map(oneActive)).toEqual([false, false, true, false])
})

test('counting up from a start', () => {
  expect(getTimes(3, 2)).toEqual([3, 4])
  expect([getTimes(3, 0), getTimes(3, -1), getTimes(3)]).toEqual([[], [], []])
})
