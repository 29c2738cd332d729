// @vitest-environment jsdom
import { createApp, h, nextTick, onUnmounted } from 'vue'
import { expect, test } from 'vitest'
import { windowContents } from './windowContents'

test('a window keeps its state when the one below it closes', async () => {
  const { contents, delegate } = windowContents()
  createApp(() => h(contents)).mount(document.createElement('div'))
  const steps: string[] = []
  const open = async (name: string) => {
    const content = {
      setup() {
        steps.push(`${name} comes`)
        onUnmounted(() => steps.push(`${name} goes`))
        return () => name
      },
    }
    const place = await delegate.attachViewToDom(document.body, content)
    await nextTick()
    return place
  }

  const lower = await open('question')
  const upper = await open('answer')
  await delegate.removeViewFromDom(document.body, lower)
  await nextTick()
  expect(upper.textContent).toBe('answer')
  expect(steps).toEqual(['question comes', 'answer comes', 'question goes'])
})
