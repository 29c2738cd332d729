// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { browserHistory } from './history'

test('every step tells where it led, also after the page was loaded anew and over jumps within it', async () => {
  const before = browserHistory()
  // The first entry has no state yet, so it gets position 0, and the two pushes get 1 and 2.
  before.replace('/app/home')
  before.push('/app/store/1')
  before.push('/app/store/2')

  // A second history stands for the page loaded anew: it knows its position 2 only from the state
  // of the entry.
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
  // The jump makes an entry without a position. It is given the current one, 1, so the next push
  // gets 2.
  expect(await step(() => (location.hash = 'prices'))).toEqual([1, '/app/store/1'])
  page.push('/app/perks')
  expect(place()).toEqual([2, '/app/perks'])
})

test('what a window leads to, when the browser’s back button closes it, comes after the screen below it', async () => {
  const page = browserHistory()
  page.push('/app/basket')
  const below = page.position
  const led = new Promise<void>((resolve) => {
    const lead = () => (page.push('/app/checkout'), resolve())
    const answer = (press: Event) => (press as CustomEvent).detail.register(100, lead)
    document.addEventListener('ionBackButton', answer, { once: true })
  })
  page.onStep(() => {})
  // Goes past `page.go`, which would mark the step as asked for by the app and leave the window
  // open.
  history.back()
  await led
  // Back led to the entry below the basket, then one step forward returned to it. Only then did
  // `lead` push the checkout.
  expect([page.position, page.address]).toEqual([below + 1, '/app/checkout'])
  const stepped = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }))
  page.go(-1)
  await stepped
  expect([page.position, page.address]).toEqual([below, '/app/basket'])
})
