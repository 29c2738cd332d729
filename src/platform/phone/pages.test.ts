/*
 * Checks which browser `phonePages` opens for a page, and what its followers hear afterwards. The
 * plugin is mocked: its listeners land in a map by event name, through which a test plays the
 * phone. A test has to wait until they are there before it tells anything.
 */
import { InAppBrowser } from '@capacitor/inappbrowser'
import { beforeEach, expect, it, vi } from 'vitest'
import { ScriptedTabs } from '../scripted/tabs'
import { phonePages } from './pages'

// The rest of the plugin stays real, since `phonePages` takes its default options from there.
vi.mock('@capacitor/inappbrowser', async (original) => ({
  ...(await original<object>()),
  InAppBrowser: {
    addListener: vi.fn(),
    close: vi.fn(async () => {}),
    openInSystemBrowser: vi.fn(),
    openInWebView: vi.fn(),
  },
}))

const phone = vi.mocked(InAppBrowser)
const url = 'https://bank.example/'
let listeners: Map<string, (data: object) => void>

beforeEach(() => {
  vi.clearAllMocks()
  listeners = new Map()
  phone.openInSystemBrowser.mockResolvedValue()
  phone.openInWebView.mockResolvedValue()
  phone.addListener.mockImplementation(async (event: string, hear: (data: never) => void) => {
    listeners.set(event, hear as (data: object) => void)
    return { remove: async () => void listeners.delete(event) }
  })
})

const tell = (event: string, data = {}) => listeners.get(event)?.(data)
/**
 * Both listeners, for closing and for navigation, are added only once the page has opened. What is
 * told earlier reaches nobody.
 */
const shown = () => vi.waitFor(() => expect(listeners.size).toBe(2))

it('tells once that a page was closed, and that it never opened', async () => {
  const closed = vi.fn()
  phonePages(new ScriptedTabs()).open(url, 'tab').follow({ closed })
  await shown()
  tell('browserClosed')
  // The first event has already ended the listening, so this one is dropped, even though the
  // listener is removed a moment later.
  tell('browserClosed')
  expect(closed).toHaveBeenCalledTimes(1)

  phone.openInSystemBrowser.mockRejectedValue(new Error('no browser'))
  phonePages(new ScriptedTabs()).open(url, 'tab').follow({ closed })
  await vi.waitFor(() => expect(closed).toHaveBeenCalledTimes(2))
})

it('tells nothing of a page that the app has closed', async () => {
  const closed = vi.fn()
  const page = phonePages(new ScriptedTabs()).open(url, 'tab')
  page.follow({ closed })
  await shown()
  // Taken out beforehand, as closing removes it from the map. Calling it later plays an event that
  // was already on its way.
  const [, hear] = [...listeners.entries()].find(([event]) => event === 'browserClosed')!
  page.close()
  await vi.waitFor(() => expect(phone.close.mock.calls).toHaveLength(1))
  hear({})
  expect(closed).not.toHaveBeenCalled()
})

it('looks only into pages whose addresses matter', async () => {
  const address = vi.fn()
  phonePages(new ScriptedTabs()).open(url, 'inApp').follow({ address })
  await shown()
  tell('browserPageNavigationCompleted', { url: `${url}?token=7` })
  expect(address).toHaveBeenCalledWith(`${url}?token=7`)
  // Without a follower of addresses, even 'inApp' opens in the phone's own browser.
  phonePages(new ScriptedTabs()).open(url, 'inApp')
  await vi.waitFor(() => expect(phone.openInSystemBrowser.mock.calls).toHaveLength(1))
  expect(phone.openInWebView.mock.calls).toHaveLength(1)
})

it('opens nothing that was closed at once, or that it couldn’t show', async () => {
  const pages = phonePages(new ScriptedTabs())
  pages.open(url, 'tab').close()
  expect(() => pages.open(url, 'private').follow({ loaded() {} })).toThrow('no markup')
  expect(() => pages.open('blob:pass', 'inApp')).toThrow('pages of the web')
  // Pages open in a microtask. A timer fires after those, so whatever was going to open would have
  // done so by now.
  await new Promise((resolve) => setTimeout(resolve))
  expect(phone.openInSystemBrowser.mock.calls).toEqual([])
})

it('leaves to the phone what opens outside the app', () => {
  const outside = new ScriptedTabs()
  phonePages(outside).open('swish://pay', 'system')
  expect(outside.places).toEqual(['ownView'])
})
