/*
 * Runs browserTabs against a stubbed `window`, once for pages that need another tap and once for
 * closing a tab. The first test goes through the real notice of the started phone, so the person's
 * answer is queued before the page is asked for. The second moves fake time past both attempts to
 * close.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { startPhone } from '../../../testing/phone'
import { browserTabs } from './tabs'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each([
  { who: 'goes on', answer: 'Continue', address: 'https://pay.example/1', told: [], shown: true },
  { who: 'gives up', answer: 'Cancel', address: '/pay/1', told: ['neverOpened', 'closed'], shown: false },
  {
    who: 'taps in vain',
    answer: 'Continue',
    address: '/pay/1',
    told: ['neverOpened', 'closed'],
    shown: false,
    words: /^Your browser has blocked/,
  },
])(
  'whoever $who when the browser wants a tap for a page',
  async ({ who, answer, address, told, shown, words }) => {
    const tab = { closed: false, opener: {}, location: { assign: vi.fn() } }
    // The first attempt gets no tab, which leads to the notice. From then on a tab comes, except
    // for whoever taps in vain.
    const open = vi.fn<() => typeof tab | null>(() => null)
    vi.stubGlobal('window', { open })
    const { answers, services, shown: said } = await startPhone()
    answers.push(answer)
    const news: string[] = []
    const page = browserTabs((openNow, until) => {
      if (who !== 'taps in vain') open.mockReturnValue(tab)
      return services.notices.askForTap(openNow, until)
    }).open(address, 'system')
    const stop = page.follow({
      closed: () => news.push('closed'),
      neverOpened: () => news.push('neverOpened'),
    })

    await vi.waitFor(() =>
      expect([news, tab.location.assign.mock.lastCall ?? []]).toEqual([told, shown ? [address] : []]),
    )
    // A page that opened has lost its opener; the untouched object shows that the tab was never
    // used.
    expect(tab.opener).toEqual(shown ? null : {})
    expect(said.at(-1)!.message).toMatch(words ?? 'The page is ready')
    stop()
  },
)

test('closes a tab that is just loading its next page, which Safari keeps at first', async () => {
  vi.useFakeTimers()
  let isLoading = true
  const tab = {
    closed: false,
    document: {},
    location: { assign() {} },
    close: () => (tab.closed = !isLoading),
  }
  vi.stubGlobal('window', { open: () => tab })
  browserTabs(async () => {})
    .open('/sign-on', 'inApp')
    .close()
  // The attempt at 0 ms finds the tab still loading and fails; the one at 1,000 ms closes it.
  await vi.advanceTimersByTimeAsync(100)
  isLoading = false
  await vi.runAllTimersAsync()
  expect(tab.closed).toBe(true)
})
