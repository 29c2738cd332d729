import { afterEach, expect, test, vi } from 'vitest'
import { startPhone } from '../../../testing/phone'
import { browserTabs } from './tabs'

afterEach(() => vi.unstubAllGlobals())

test.each([
  { who: 'goes on', answer: 'Continue', told: [], shown: 'https://pay.example/1' },
  { who: 'gives up', answer: 'Cancel', told: ['closed'], shown: null },
  {
    who: 'taps in vain',
    answer: 'Continue',
    told: ['closed'],
    shown: null,
    words: /^Your browser has blocked/,
  },
])('whoever $who when the browser wants a tap for a page', async ({ who, answer, told, shown, words }) => {
  const tab = { closed: false, opener: {}, location: { assign: vi.fn() } }
  const open = vi.fn<() => typeof tab | null>(() => null)
  vi.stubGlobal('window', { open })
  const { answers, services, shown: said } = await startPhone()
  answers.push(answer)
  const news: string[] = []
  const page = browserTabs((openNow, until) => {
    if (who !== 'taps in vain') open.mockReturnValue(tab)
    return services.notices.askForTap(openNow, until)
  }).open('https://pay.example/1', 'tab')
  const stop = page.follow({ closed: () => news.push('closed') })

  await vi.waitFor(() =>
    expect([news, tab.location.assign.mock.lastCall?.[0] ?? null]).toEqual([told, shown]),
  )
  expect(tab.opener).toEqual(shown ? null : {})
  expect(said.at(-1)!.message).toMatch(words ?? 'The page is ready')
  stop()
})
