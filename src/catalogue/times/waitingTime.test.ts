import { describe, expect, it } from 'vitest'
import { aStore, at } from '../../../testing/times'
import type { ReceivedStore } from '../stores/normaliseStore'
import { populateAvgTimePerSlot, waitingTimeSlot } from './waitingTime'

describe('the waiting-time badge', () => {
  it.each<[string, ReceivedStore, string | undefined]>([
    ['the usual time', { preparationTimeInSeconds: 420 }, '5-10'],
    ['a long usual time', { preparationTimeInSeconds: 4_000 }, '50-60'],
    ['a medium usual time', { preparationTimeInSeconds: 1_500 }, '20-30'],
    ['a short usual time', { preparationTimeInSeconds: 90 }, '1-3'],
    [
      'the next five-minute mark, at least five minutes wide',
      { prepTimeJson: { '09:05': [300, 400] } },
      '5-10',
    ],
    [
      'the present range',
      { lowerPrepTime: 600, upperPrepTime: 1_200, preparationTimeInSeconds: 90 },
      '10-20',
    ],
    ['the half hour', { prepTimeJson: { '9.00 - 9.30': '700' }, preparationTimeInSeconds: 90 }, '10-20'],
    ['nothing known', {}, undefined],
    ['nothing to order', { hasViewOnly: true, preparationTimeInSeconds: 420 }, undefined],
  ])('%s', (_, fields, expected) => {
    expect(waitingTimeSlot(aStore(fields), at('9:02'))?.time).toBe(expected)
  })

  it('knows the half hour before midnight', () => {
    expect(waitingTimeSlot(aStore({ prepTimeJson: { '23.30 - 0.00': 90 } }), at('23:59'))?.time).toBe('1-3')
  })
})

describe('the run of waiting times', () => {
  it('begins with the first known time and holds twelve', () => {
    const series = populateAvgTimePerSlot(
      aStore({ prepTimeJson: { '09:10': [60, 300], '09:20': [60, 900] } }),
      at('9:02'),
    )
    expect(series.slotsLabels).toHaveLength(12)
    expect(series.slotsLabels.slice(0, 3)).toEqual(['09:10', '09:15', '09:20'])
    expect(series.slotsData.slice(0, 4)).toEqual([5, 0, 15, 0])
    expect(series.upperPrepTime).toBe(900)
  })

  it('is empty when nothing is known', () => {
    expect(populateAvgTimePerSlot(aStore(), at('9:02'))).toEqual({
      slotsLabels: [],
      slotsData: [],
      upperPrepTime: -1,
    })
  })
})
