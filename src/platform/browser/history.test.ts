// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { browserHistory } from './history'

test('every step tells where it led, also after the page was loaded anew and over jumps within it', async () => {
  const before = browserHistory()
  before.replace('/app/home')
  before.push('/app/store/1')
  before.push('/app/store/2')

  const page = browserHistory()
  const place = () => [page.position, page.address]
  const step = (go: () => void) =>
    new Promise((resolve) => {
      page.onStep(() => resolve(place()))
      go()
    })
  expect(place()).toEqual([2, '/app/store/2'])
  expect(await step(() => page.go(-2))).toEqual([0, '/app/home'])
  expect(await step(() => page.go(1))).toEqual([1, '/app/store/1'])
  expect(await step(() => (location.hash = 'prices'))).toEqual([1, '/app/store/1'])
  page.push('/app/perks')
  expect(place()).toEqual([2, '/app/perks'])
})
