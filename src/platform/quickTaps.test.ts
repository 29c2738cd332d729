// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { dropStrayTaps, keepTapsOff } from './quickTaps'

dropStrayTaps()
beforeEach(() => void vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout'] }))

const every = (pause: number, taps: number) => Array.from({ length: taps }, (_, tap) => pause * (tap + 1))

function touch(target: Element, clientY: number, timeStamp = performance.now()): void {
  const at = { bubbles: true, cancelable: true, clientX: 200, clientY, detail: 1 }
  for (const event of [new PointerEvent('pointerdown', at), new MouseEvent('click', at)]) {
    Object.defineProperty(event, 'timeStamp', { value: timeStamp })
    target.dispatchEvent(event)
  }
}

/**
 * Taps in one place at these times, where each button makes way for the next once it is pressed. Gives the times of
 * these presses. `delay`: each button comes with a screen of its own, so long after the press. `busy`: the phone hears
 * of no tap before this time. `firstAt`: the first tap is elsewhere, so far down the screen.
 */
function tapAt(times: readonly number[], pays = false, delay = 0, busy = 0, firstAt = 700): number[] {
  const begun = performance.now()
  const heard: number[] = []
  const app = document.createElement('ion-app')
  const next = () => {
    const button = document.createElement('button')
    button.toggleAttribute('data-pays', pays)
    button.addEventListener('click', () => {
      heard.push(performance.now() - begun)
      if (delay) setTimeout(() => (next(), keepTapsOff()), delay)
      else next()
    })
    app.replaceChildren(button)
  }
  next()
  document.body.replaceChildren(app)
  for (const time of times) {
    vi.advanceTimersByTime(begun + Math.max(time, busy) - performance.now())
    touch(app.firstElementChild!, time === times[0] ? firstAt : 700, begun + time)
  }
  dispatchEvent(new Event('pointercancel'))
  vi.runAllTimers()
  return heard
}

test('hurried taps leave alone what comes below them, until whoever goes on must have seen it', () => {
  expect(tapAt(every(500, 3))).toEqual([500, 1000, 1500])
  expect(tapAt(every(250, 11))).toEqual([250, 1500, 2750])
})

test('neither a slow double tap nor hurried taps that go on ever pay', () => {
  expect(tapAt(every(500, 11), true)).toEqual([500])
  expect(tapAt(every(700, 2), true)).toEqual([700, 1400])
})

test('a tap counts as hurried until the phone has shown what the last one did', () => {
  expect(tapAt([100, 550], false, 0, 450)).toEqual([450])
  expect(tapAt([100, 750], true, 0, 450)).toEqual([450])
})

test('a double tap just when the next screen has come doesn’t pay', () => {
  expect(tapAt([1000, 2000, 2300, 3000], true, 900)).toEqual([1000, 3000])
  expect(tapAt([1000, 2000, 2200, 3000], true, 900, 0, 300)).toEqual([1000, 3000])
})

test('a double tap that begins beside a button that pays, just when its screen has come, doesn’t pay', () => {
  document.body.innerHTML = '<ion-app><main><p></p><button data-pays></button></main></ion-app>'
  const [words, button] = document.querySelectorAll('p, button')
  const pay = vi.fn()
  button!.addEventListener('click', pay)
  keepTapsOff()
  vi.advanceTimersByTime(200)
  touch(words!, 660)
  vi.advanceTimersByTime(300)
  touch(button!, 700)
  expect(pay).not.toHaveBeenCalled()
  vi.advanceTimersByTime(700)
  touch(button!, 700)
  expect(pay).toHaveBeenCalledOnce()
})
