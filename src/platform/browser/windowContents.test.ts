// @vitest-environment jsdom
import { createApp, h, nextTick, onUnmounted, ref } from 'vue'
import { expect, test, vi } from 'vitest'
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

  // Both windows are drawn from one list, so removing the lower one moves the upper one to the
  // front.
  const lower = await open('question')
  const upper = await open('answer')
  await delegate.removeViewFromDom(document.body, lower)
  await nextTick()
  expect(upper.textContent).toBe('answer')
  // "answer comes" stands here once and "answer goes" not at all: the content was kept, not drawn
  // anew.
  expect(steps).toEqual(['question comes', 'answer comes', 'question goes'])
})

test('a window whose content can’t be drawn closes, and somebody is told', async () => {
  const { contents, delegate } = windowContents()
  const broken = vi.fn()
  const onClose = vi.fn()
  const app = createApp(() => h(contents, { onBroken: broken }))
  // Guarded lets the error travel on to the app, where this handler swallows it.
  app.config.errorHandler = () => {}
  app.mount(document.createElement('div'))
  const dish = ref<{ name: string } | null>({ name: 'Soup' })
  await delegate.attachViewToDom(document.body, () => h('h2', dish.value!.name), { onClose })
  await nextTick()
  expect(document.querySelector('h2')?.textContent).toBe('Soup')
  // Drawing again now throws on `name` of null and leaves no element in the window's place, which
  // Guarded looks for a tick later.
  dish.value = null
  await vi.waitFor(() => expect(broken).toHaveBeenCalledOnce())
  // Called without an argument, so the window closes with no answer.
  expect(onClose).toHaveBeenCalledExactlyOnceWith()
})
