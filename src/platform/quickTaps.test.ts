// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { dropStrayTaps } from './quickTaps'

dropStrayTaps()

/** Taps in one place, where each button makes way for the next once it is pressed. Gives the times of these presses. */
function tapEvery(pause: number, taps: number, pays = false): number[] {
  const heard: number[] = []
  const app = document.createElement('ion-app')
  const next = () => {
    const button = document.createElement('button')
    button.toggleAttribute('data-pays', pays)
    button.addEventListener('click', (event) => (heard.push(event.timeStamp), next()))
    app.replaceChildren(button)
  }
  next()
  document.body.replaceChildren(app)
  for (let at = 1; at <= taps; at += 1) {
    const time = at * pause
    vi.spyOn(performance, 'now').mockReturnValue(time)
    const touch = { bubbles: true, cancelable: true, clientX: 200, clientY: 700, detail: 1 }
    for (const event of [new PointerEvent('pointerdown', touch), new MouseEvent('click', touch)]) {
      Object.defineProperty(event, 'timeStamp', { value: time })
      app.firstElementChild!.dispatchEvent(event)
    }
  }
  dispatchEvent(new Event('pointercancel'))
  return heard
}

test('hurried taps leave alone what comes below them, until whoever goes on must have seen it', () => {
  expect(tapEvery(500, 3)).toEqual([500, 1000, 1500])
  expect(tapEvery(250, 11)).toEqual([250, 1500, 2750])
})

test('neither a slow double tap nor hurried taps that go on ever pay', () => {
  expect(tapEvery(500, 11, true)).toEqual([500])
  expect(tapEvery(700, 2, true)).toEqual([700, 1400])
})
