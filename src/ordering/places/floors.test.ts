import { expect, it } from 'vitest'
import { floorsOf, pointLabel } from './floors'

it('names floors from the lowest number up, then those without one', () => {
  const places = ['10', '2', 'G', '2'].map((floor, id) => ({
    id: String(id),
    name: '',
    point: { id, name: '', floor },
  }))
  expect(floorsOf(places)).toEqual(['2', '10', 'G'])
  expect(pointLabel({ id: 1, name: 'Library', floor: '2', block: '' })).toBe('2, Library')
})
