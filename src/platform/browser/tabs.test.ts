import { afterEach, expect, test, vi } from 'vitest'
import { browserTabs } from './tabs'

afterEach(() => vi.unstubAllGlobals())

test.each([
  { answer: 'goes on', told: [], shown: 'https://pay.example/1' },
  { answer: 'gives up', told: ['closed'], shown: null },
])('whoever $answer when the browser wants a tap for a page', async ({ answer, told, shown }) => {
  const tab = { closed: false, opener: {}, location: { assign: vi.fn() } }
  const open = vi.fn<() => typeof tab | null>(() => null)
  vi.stubGlobal('window', { open })
  const news: string[] = []
  const page = browserTabs(async (openNow) => {
    open.mockReturnValue(tab)
    if (answer === 'goes on') openNow()
  }).open('https://pay.example/1', 'tab')
  const stop = page.follow({ closed: () => news.push('closed') })

  await vi.waitFor(() =>
    expect([news, tab.location.assign.mock.lastCall?.[0] ?? null]).toEqual([told, shown]),
  )
  expect(tab.opener).toEqual(shown ? null : {})
  stop()
})
