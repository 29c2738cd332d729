// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { watchBankFrame } from './bankFrame'

test('the end of the bank’s question is told once its frame has come back', async () => {
  const tell = vi.spyOn(window, 'postMessage').mockImplementation(() => {})
  const stop = watchBankFrame(window)
  const frame = document.createElement('iframe')
  frame.name = 'lightBoxIframe'
  /** Why the browser doesn't let the app look into the frame; empty: it does. */
  let refusal = ''
  // `contentDocument` is null for a refused frame, so `isOurs` goes on to `contentWindow`, whose
  // getter throws the refusal.
  Object.defineProperty(frame, 'contentDocument', { get: () => (refusal ? null : document) })
  const contentWindow = {
    get document() {
      throw new Error(refusal)
    },
  }
  Object.defineProperty(frame, 'contentWindow', { get: () => contentWindow })
  document.body.append(frame)
  // Observers report in a microtask. Without this wait, nobody would listen to the frame's `load`
  // yet.
  await Promise.resolve()
  // The first load tells nothing, as no bank has asked. The second is refused, so the third tells.
  // A refusal that names a sandbox counts as a page of ours and tells again.
  const told = ['', 'Blocked a frame', '', 'It is sandboxed', 'Blocked a frame'].map((next) => {
    refusal = next
    frame.dispatchEvent(new Event('load'))
    return tell.mock.calls.length
  })
  stop()
  expect(told).toEqual([0, 0, 1, 2, 2])
  expect(tell).toHaveBeenCalledWith({ type: 'ThreeDS2ChallengeNotification', payload: {} }, location.origin)
})
