// @vitest-environment jsdom
import { createApp, defineComponent, h, nextTick, ref, withDirectives, type Directive } from 'vue'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { servicesKey } from '../screens/screen'
import type { Services } from '../services'
import RichText from '../widgets/RichText.vue'
import { vFallbackSrc } from './fallbackSrc'
import { useIosDoneHandler } from './iosDoneHandler'
import { useRichText } from './richText'

const notices = { openLink: vi.fn(), hideKeyboard: vi.fn() }
beforeEach(() => vi.clearAllMocks())

/** One element with the directive, and the value that the directive gets. */
function show(tag: string, use: () => Directive, start: unknown, props = {}) {
  const value = ref(start)
  const host = document.createElement('div')
  const screen = defineComponent(() => {
    const directive = use()
    return () => withDirectives(h(tag, props), [[directive, value.value]])
  })
  createApp(screen)
    .provide(servicesKey, { notices } as unknown as Services)
    .mount(host)
  return { element: host.firstElementChild as HTMLElement, value }
}

describe('rich text', () => {
  test('loses whatever could run, cover the app or ask for secrets', () => {
    const { element } = show(
      'div',
      useRichText,
      `<p onclick="steal()" style="position:fixed;inset:0">Fresh <b>soup</b></p><script>steal()</script>
       <style>*{display:none}</style><img src="x.png" onerror="steal()"><svg onload="steal()"></svg>
       <form action="//evil.example"><input name="password"></form><iframe src="//evil.example"></iframe>
       <a href="javascript:steal()">here</a>`,
    )
    expect(element.innerHTML.replace(/\s+/g, ' ').trim()).toBe(
      '<p>Fresh <b>soup</b></p> <img src="x.png"> <a>here</a>',
    )
  })

  test('opens its links in a browser, whatever part of them is tapped', () => {
    const { element } = show(
      'div',
      useRichText,
      '<a href="https://example.com/a"><b>Menu</b></a> <a href="#">Top</a>',
    )
    const tap = (part: string) => {
      const click = new MouseEvent('click', { bubbles: true, cancelable: true })
      element.querySelector(part)!.dispatchEvent(click)
      return click.defaultPrevented
    }
    expect(tap('b')).toBe(true)
    expect(tap('a[href="#"]')).toBe(true)
    expect(notices.openLink.mock.calls).toEqual([['https://example.com/a']])
  })

  test('is fetched for texts with markup alone, which are plain until then', async () => {
    const host = document.createElement('div')
    const text = ref('Soup < salad')
    createApp(() => h(RichText, { text: text.value }))
      .provide(servicesKey, { notices } as unknown as Services)
      .mount(host)
    text.value = '<i onclick="steal()">Soup</i> &amp; salad'
    await nextTick()
    expect(host.querySelector('p')?.textContent).toBe('Soup & salad')
    await vi.waitFor(() => expect(host.innerHTML).toContain('<i>Soup</i> &amp; salad'))
  })

  test('follows its value', async () => {
    const { element, value } = show('div', useRichText, 'Soup')
    value.value = null
    await nextTick()
    expect(element.innerHTML).toBe('')
  })
})

test('a broken picture is replaced once', () => {
  const { element } = show('img', () => vFallbackSrc, 'plate.png', { src: 'broken.png' })
  const sources = vi.spyOn(element as HTMLImageElement, 'src', 'set')
  element.dispatchEvent(new Event('error'))
  element.dispatchEvent(new Event('error'))
  expect(element.getAttribute('src')).toBe('plate.png')
  expect(sources).toHaveBeenCalledTimes(1)
})

test('Enter closes the keyboard, unless it chooses a word that is being composed', () => {
  const { element } = show('textarea', useIosDoneHandler, undefined)
  const press = (options: KeyboardEventInit) => {
    const key = new KeyboardEvent('keydown', { ...options, cancelable: true })
    element.dispatchEvent(key)
    return key.defaultPrevented
  }
  expect(press({ key: 'a' })).toBe(false)
  expect(press({ key: 'Enter', isComposing: true })).toBe(false)
  expect(notices.hideKeyboard).not.toHaveBeenCalled()
  expect(press({ key: 'Enter' })).toBe(true)
  expect(notices.hideKeyboard).toHaveBeenCalledOnce()
})
