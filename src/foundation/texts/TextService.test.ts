/*
 * Runs a real `TextService` against a hand-made backend that keeps every request open until a test
 * answers or refuses it. `setup` gives each test its own service and open requests, while the
 * later texts are loaded once into a ref that all services share. Each test starts a request by
 * `changeLanguage`, `refresh` or `start`, then settles it through `backend(language)`, then reads
 * texts. That order matters, since an entry exists only after its request.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { watchEffect } from 'vue'
import { scriptedNetwork } from '../../platform/scripted/network'
import type { Reader } from '../values/reader'
import english from './english.json'
import { messageKeys, type MessageKey, type TextKey } from './keys'
import { fetchLaterTexts } from './laterTexts'
import { TextService } from './TextService'

await fetchLaterTexts()

/** A backend whose answers come when the test says so. */
function setup() {
  // Keyed by language code. A second request for the same language replaces the entry of the
  // first.
  const waiting = new Map<string, { answer: (reply: unknown) => void; refuse: () => void }>()
  const http = {
    cached: (url: string, reader: Reader<unknown>) =>
      new Promise((answer, refuse) =>
        waiting.set(url.replace('https://partner/translation/list?lang=', ''), {
          // The service's own reader judges the reply here. One that it turns down rejects with
          // the reply itself.
          answer: (reply) => (reader.read(reply) ? answer(reply) : refuse(reply)),
          refuse: () => refuse(false),
        }),
      ),
  }
  const addresses = { partners: { 16: 'https://partner' } }
  const build = { settings: { partnerId: 16, addresses }, getServerUrl: () => 'https://overseas' }
  const use = { http, build, platform: { network: scriptedNetwork() } }
  const texts = new TextService(use as unknown as ConstructorParameters<typeof TextService>[0])
  // Gives undefined, despite the `!`, for a language that was not yet asked for.
  return { texts, backend: (language: string) => waiting.get(language)! }
}

test('a text comes from the active language, else the English of the backend, else the built-in one, else it is the key', async () => {
  const { texts, backend } = setup()
  expect(texts.t('UNDERSTOOD')).toBe('UNDERSTOOD')

  // `refresh` reaches the request before its first await, so the backend can answer on the next
  // line.
  const refreshed = texts.refresh()
  backend('en').answer({ UNDERSTOOD: 'Got it', BACK: 'Go back', CANCEL: 'Never mind' })
  await refreshed
  const changed = texts.changeLanguage('fr')
  // A null counts as absent, so SAVE falls through the French and backend tables to the built-in
  // 'Save'.
  backend('fr').answer({ CANCEL: 'Annuler', SAVE: null })
  expect(await changed).toBe('fr')

  expect(['CANCEL', 'BACK', 'UNDERSTOOD', 'SAVE'].map((key) => texts.lookUp(key))).toEqual([
    'Annuler',
    'Go back',
    'Got it',
    'Save',
  ])
  expect(texts.lookUp('Your card was {{refused}}')).toBe('Your card was {{refused}}')
  // Every object inherits a `constructor`, so only a lookup of own properties gives the key back.
  expect(texts.lookUp('constructor')).toBe('constructor')
})

test('plain placeholders take the values as they are', () => {
  const { texts } = setup()
  // As a plain replacement string, `$&` would insert the matched placeholder. The `{{name}}`
  // within the value also stays, since inserted values are not scanned again.
  expect(texts.t('GOOD_MORNING__NAME_', { name: "$& $' {{name}} <b>" })).toBe(
    "Good Morning, $& $' {{name}} <b>!",
  )
  // Zero is a value and is shown. Only null and undefined leave a gap.
  expect(texts.t('STEP__NUM__OF__TOTAL_', { num: 0, total: null })).toBe('Step 0 of ')
  expect(texts.t('_MONEY__LEFT')).toBe(' left')
})

test.each([
  ['_NUMBER__MINS_V2', { number: 0 }, '0 mins'],
  ['_NUMBER__MINS_V2', { number: 1 }, '1 min'],
  ['PLUS__NUMBER__PTS', { number: 1 }, '+ 1 pt'],
  ['PLUS__NUMBER__PTS', { number: 5 }, '+ 5 pts'],
  ['_NUM__VOUCHERS_V2', { num: 3 }, '3 Vouchers'],
  ['PLUS__NUMBER__NAME__STAMP_V2', { number: 2, name: '{x} $&' }, '+ {x} $& 2 stamps'],
] as const)('message %s with %o', (key, values, text) => {
  expect(setup().texts.message(key, values)).toBe(text)
})

test('no text shows a trace of its placeholders, whatever the values', () => {
  const { texts } = setup()
  const isMessage = (key: string): key is MessageKey => (messageKeys as readonly string[]).includes(key)
  for (const key of Object.keys(english) as (TextKey | MessageKey)[]) {
    for (const number of [0, 1, 2, undefined]) {
      const values = { number, num: number, time: number }
      // An undefined number becomes an empty string and then 0 when a plural form is chosen, so a
      // form is still found. The key as second argument names the text that fails.
      expect(isMessage(key) ? texts.message(key, values) : texts.t(key, values), key).not.toMatch(/[{}]/)
    }
  }
})

test('what is shown follows the language, and plurals follow its rules', async () => {
  const { texts, backend } = setup()
  const shown: string[] = []
  // With `sync` the effect runs within the change itself, so `shown` is up to date without waiting
  // for Vue's queue.
  watchEffect(() => shown.push(texts.message('_NUMBER__MINS_V2', { number: 0 })), { flush: 'sync' })
  const changed = texts.changeLanguage('fr')
  backend('fr').answer({
    _NUMBER__MINS_V2: '{number, plural, one{# minute} other{# minutes}}',
    _NUM__VOUCHERS_V2: '{{num}} bons',
    PLUS__NUMBER__NAME__POINTS_V2: '{number, plural, =0{rien} one{# {name}} other{# fois {name}}}',
  })
  await changed
  expect(shown.at(-1)).toBe('0 minute')
  // A translation with plain double braces also works through `message`.
  expect(texts.message('_NUM__VOUCHERS_V2', { num: 3 })).toBe('3 bons')
  // The exact form `=0` wins over `one`, which French rules would choose for 0. For 1, `# {name}`
  // gives '1 #1 {x}': the `#` inside the name is left alone.
  const points = [0, 1, 2].map((number) =>
    texts.message('PLUS__NUMBER__NAME__POINTS_V2', { number, name: '#1 {x}' }),
  )
  expect(points).toEqual(['rien', '1 #1 {x}', '2 fois #1 {x}'])
  // English is built in, so this resolves without an answer from the backend.
  await texts.changeLanguage('en')
  expect(shown.at(-1)).toBe('0 mins')
})

test('a language whose texts cannot be had leaves the one before it', async () => {
  const { texts, backend } = setup()
  const refused = texts.changeLanguage('fr')
  backend('fr').refuse()
  await expect(refused).rejects.toBe(false)
  const nonsense = texts.changeLanguage('ja')
  backend('ja').answer('<html>Please sign in to this network</html>')
  await expect(nonsense).rejects.toContain('<html>')
  // The underscore makes this no valid language tag, and the check throws before anything is
  // requested.
  await expect(texts.changeLanguage('zh_CN')).rejects.toThrow(RangeError)
  expect(texts.state.language).toBe('en')
  expect(texts.t('CANCEL')).toBe('Cancel')

  const refreshed = texts.refresh()
  backend('en').refuse()
  // A refused request does not reject `refresh`, which waits only until each request has settled.
  await refreshed
  expect(texts.t('CANCEL')).toBe('Cancel')
  // English stands in where the backend's texts never came.
  await vi.waitFor(() => expect(texts.t('BACK_TO_TOP')).toBe('Back to top'))
})

test('the English of the backend is asked for until it comes', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { texts, backend } = setup()
  const started = texts.start()
  backend('en').refuse()
  // `start` ends after the first refusal, and the asking goes on in the background.
  await started
  // People read the sign-in screen meanwhile.
  await vi.waitFor(() => expect(texts.t('TO_SIGN_IN_OR')).toBe('to sign in, or'))
  await vi.advanceTimersByTimeAsync(10_000)
  // This must reach a newer request: the first promise is already rejected, and answering it would
  // change nothing.
  backend('en').answer({ UNDERSTOOD: 'Got it' })
  await vi.advanceTimersByTimeAsync(0)
  expect(texts.t('UNDERSTOOD')).toBe('Got it')
  // No timer is left, so the asking has stopped with the answer.
  expect(vi.getTimerCount()).toBe(0)
})

test('words stand on the first screens also where the backend is silent', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { texts } = setup()
  // Not awaited, because its request is never settled and the test would hang.
  void texts.start()
  await vi.advanceTimersByTimeAsync(1_000)
  await vi.waitFor(() => expect(texts.t('TO_SIGN_IN_OR')).toBe('to sign in, or'))
})

test('the newest choice counts when the texts of an older one arrive late', async () => {
  const { texts, backend } = setup()
  const older = texts.changeLanguage('fr')
  const newer = texts.changeLanguage('ur')
  backend('ur').answer({})
  expect(await newer).toBe('ur')
  backend('fr').answer({ CANCEL: 'Annuler' })
  // The French choice was number 1 and the count now stands at 2, so its table is stored but the
  // language stays 'ur'.
  expect(await older).toBe('ur')
  // The empty Urdu table is accepted, and English fills its gaps.
  expect(texts.t('CANCEL')).toBe('Cancel')
})
