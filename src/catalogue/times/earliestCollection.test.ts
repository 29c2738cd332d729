import { expect, it } from 'vitest'
import { aStore, at, daily, open } from '../../../testing/times'
import type { OpeningPeriod } from '../records/store'
import type { ReceivedStore } from '../stores/normaliseStore'
import { calculateEarliestCollectionTime, type CollectionRequest } from './earliestCollection'
import { ORDER_PLATFORM } from './orderPlatform'
import { splitByDay } from './windows'

const twoWindows = daily('8:00-10:00', '12:00-14:00')
const minutes = (count: number) => ({ preparationTime: count * 60_000 })
const cutOff = { dailyOrderCutOffHour: 11 }

interface Row {
  now?: Date
  store?: ReceivedStore
  windows?: OpeningPeriod[]
  request?: CollectionRequest
  platform?: typeof ORDER_PLATFORM.kiosk
  isDashboardRole?: boolean
  expected: Date
}

it.each<[string, Row]>([
  ['now, in a window', { expected: at('9:00') }],
  ['the next window, in a break', { now: at('11:00'), expected: at('12:00') }],
  ['tomorrow, after the last window', { now: at('15:00'), expected: at('8:00', 'Tue') }],
  ['after the preparation, on a step', { request: { ...minutes(12), step: 15 }, expected: at('9:15') }],
  ['tomorrow after the cut-off', { now: at('11:30'), store: cutOff, expected: at('8:00', 'Tue') }],
  ['today before the cut-off', { now: at('10:59'), store: cutOff, expected: at('12:00') }],
  ['days ahead', { store: { minOrderDaysInAdvance: 2 }, expected: at('8:00', 'Wed') }],
  [
    'at once at the kiosk',
    { store: { minOrderDaysInAdvance: 2 }, platform: ORDER_PLATFORM.kiosk, expected: at('9:00') },
  ],
  [
    'at once for staff',
    {
      store: { minOrderDaysInAdvance: 2 },
      isDashboardRole: true,
      request: minutes(30),
      expected: at('9:00'),
    },
  ],
  [
    'the last call of a window',
    {
      now: at('9:45'),
      store: { closeTimeIncludesPrepTime: true },
      request: minutes(30),
      expected: at('10:00'),
    },
  ],
  ['no last call elsewhere', { now: at('9:45'), request: minutes(30), expected: at('12:00') }],
  ['the asked time', { request: { date: at('13:00', 'Wed') }, expected: at('13:00', 'Wed') }],
  [
    'the next day for a time after service',
    { request: { date: at('18:00', 'Wed') }, expected: at('8:00', 'Thu') },
  ],
  ['the end of service for guests who come by', { request: { orderType: 9 }, expected: at('14:00') }],
  ['the next day that is open', { windows: [open('9:00-10:00', 5)], expected: at('9:00', 'Fri') }],
  ['after the last orderable day when nothing is open', { windows: [], expected: at('0:00', 'Mon', 1) }],
  [
    'the asked date where the store takes no orders ahead',
    { store: { maxOrderDaysInAdvance: undefined }, request: { date: at('20:00') }, expected: at('23:59') },
  ],
])('%s', (_, { now = at('9:00'), store, windows = twoWindows, request, expected, ...context }) => {
  const asked = { store: aStore(store), windows: splitByDay(windows), ...request }
  const platform = context.platform ?? ORDER_PLATFORM.phoneApp
  const isDashboardRole = context.isDashboardRole ?? false
  expect(calculateEarliestCollectionTime(asked, { now, platform, isDashboardRole })).toEqual(expected)
})
