/*
 * Checks both views of an item's times: the list of open periods in its week, and the text a
 * customer reads about them. The week is reduced to short strings of hours, so that a case shows
 * the order of the days and which days drop out. The text is asked for a given moment and store,
 * because hours that cover all of the store's own hours need no mention. An empty text means there
 * is nothing to tell.
 */
import { describe, expect, it } from 'vitest'
import { aStore, at, daily, english, open } from '../../../testing/times'
import type { ItemTimes } from '../records/itemTimes'
import type { Store } from '../records/store'
import { generateMenuItemTimeString } from './itemTimeText'
import { generateMenuItemTimes } from './itemTimes'
import { ORDER_PLATFORM } from './orderPlatform'

const mondayLunch: ItemTimes = { monOpenHour: 11, monCloseHour: 14 }
const breakfast: ItemTimes = { openHour: 7, closeHour: 10 }

// Days run from Sunday to Saturday, so Friday's 7-15 stands sixth. With Monday's hours alone the
// other days become 0 to 0 and are filtered out, which leaves a single entry; with no hours at all
// they become whole days.
it.each<[string, ItemTimes, string]>([
  ['no times', {}, 'whole,whole,whole,whole,whole,whole,whole'],
  ['one weekday', mondayLunch, '11-14'],
  [
    'a general time, and Friday longer',
    { ...breakfast, friOpenHour: 7, friCloseHour: 15 },
    '7-10,7-10,7-10,7-10,7-10,7-15,7-10',
  ],
  [
    'any time at this kind of phone',
    { ...mondayLunch, bypassTimeResOnMobile: true },
    'whole,whole,whole,whole,whole,whole,whole',
  ],
  ['periods before older fields', { ...mondayLunch, openingPeriods: [open('8:00-9:00', 2)] }, '8-9'],
])('the week of an item with %s', (_, item, expected) => {
  const periods = generateMenuItemTimes(item, ORDER_PLATFORM.phone)
  // A whole day runs from minute 0 to 1439, which is 23:59, as an end belongs to its period. Other
  // bounds are minutes too: 660 / 60 gives 11.
  const hours = periods.map(({ start, end }) =>
    end - start === 1439 ? 'whole' : `${start / 60}-${end / 60}`,
  )
  expect(hours.join()).toBe(expected)
})

describe('the text of when an item can be had', () => {
  const store = aStore({ openingPeriods: daily('8:00-17:00') })
  const weekView = { ...store, weekView: true }
  // Starts on Saturday and ends on Sunday, here written as 7 and not as 0.
  const night = { openingPeriods: [open('22:00-2:00', 6, 7)] }

  // The store is open from 8:00 to 17:00. Hours of 7 to 18 cover that and give no text, while 7 to
  // 10 end before the store closes and are told in full.
  it.each<[string, ItemTimes, Date, Store | null, string]>([
    ['always', {}, at('9:00'), store, ''],
    ['on its weekday', mondayLunch, at('9:00'), store, 'Mon 11:00 am - 2:00 pm'],
    ['on another weekday', mondayLunch, at('9:00', 'Tue'), store, 'Mon 11:00 am - 2:00 pm'],
    ['general', breakfast, at('9:00'), store, '7:00 am - 10:00 am'],
    [
      "a weekday's own before the general",
      { ...breakfast, ...mondayLunch },
      at('9:00'),
      store,
      'Mon 11:00 am - 2:00 pm',
    ],
    ['longer than the store is open', { openHour: 7, closeHour: 18 }, at('9:00'), store, ''],
    ['periods longer than the store is open', { openingPeriods: daily('7:00-18:00') }, at('9:00'), store, ''],
    [
      'the next day with periods',
      { openingPeriods: [open('9:00-10:00', 3), open('12:00-13:00', 3)] },
      at('9:00'),
      store,
      'Wed 9:00 am - Wed 10:00 am and Wed 12:00 pm - Wed 1:00 pm',
    ],
    ['a night period', night, at('9:00', 'Fri'), store, 'Sat 10:00 pm - Sun 2:00 am'],
    ['a night period on its second day', night, at('1:00', 'Sun'), store, 'Sat 10:00 pm - Sun 2:00 am'],
    [
      'a period of a date gone by',
      { openingPeriods: [{ ...open('9:00-10:00', 1), date: '2026-12-28' }] },
      at('9:00'),
      store,
      '',
    ],
    [
      'week view',
      { openingPeriods: daily('11:00-14:00', '15:00-16:00') },
      at('9:00'),
      weekView,
      'Mon 11:00 am - 2:00 pm and 3:00 pm - 4:00 pm',
    ],
    ['week view of a whole day', { openingPeriods: daily('0:00-23:59') }, at('9:00'), weekView, ''],
    ['without a store', { openingPeriods: daily('0:00-23:59') }, at('9:00'), null, ''],
    ['any time', { ...mondayLunch, bypassTimeResOnMobile: true }, at('9:00'), store, ''],
  ])('%s', (_, item, date, shop, expected) => {
    expect(generateMenuItemTimeString(item, date, shop, ORDER_PLATFORM.phoneApp, english)).toBe(expected)
  })
})
