import type { Captcha, CaptchaAnswer } from '../platform'
import { within } from '../within'

/** The part of the provider's library that an invisible challenge needs. */
interface Library {
  ready(run: () => void): void
  render(place: HTMLElement, options: object): number
  execute(widget: number): void
}

const LOADING_LIMIT = 10_000
/** Milliseconds after which a question has expired. */
const ANSWER_LIMIT = 130_000
/** After the right answer, the question closes a moment before the answer arrives. */
const CLOSING = 1_000

/** Nothing of the provider is loaded before the first challenge. */
export function browserCaptcha(sitekey: string, loadLibrary: () => Promise<void>): Captcha {
  let loading: Promise<Library> | null = null

  async function load(): Promise<Library> {
    await loadLibrary()
    const { grecaptcha } = globalThis as { grecaptcha?: Library }
    return new Promise((resolve) => grecaptcha!.ready(() => resolve(grecaptcha!)))
  }

  return {
    async challenge() {
      loading ??= load()
      try {
        return await ask(await within(LOADING_LIMIT, loading), sitekey)
      } catch {
        loading = null
        return 'unavailable'
      }
    },
  }
}

/** Builds without a provider have no challenge. */
export const noCaptcha = (): Captcha => ({ challenge: async () => 'unavailable' })

async function ask(library: Library, sitekey: string): Promise<CaptchaAnswer> {
  const place = document.body.appendChild(document.createElement('div'))
  let stopWatching = () => {}
  try {
    return await new Promise((resolve) => {
      const close = () => resolve('closed')
      const widget = library.render(place, {
        sitekey,
        size: 'invisible',
        callback: (response: string) => resolve({ response }),
        'expired-callback': close,
        'error-callback': close,
      })
      stopWatching = onQuestionClosed(() => setTimeout(close, CLOSING))
      setTimeout(close, ANSWER_LIMIT)
      library.execute(widget)
    })
  } finally {
    stopWatching()
    place.remove()
  }
}

/** Tells when a person closes the question. The provider only hides its frame then. */
function onQuestionClosed(tell: () => void): () => void {
  let wasShown = false
  const observer = new MutationObserver(() => {
    const frame = document.querySelector('iframe[src*="/bframe"]')
    const isShown = !!frame && getComputedStyle(frame).visibility !== 'hidden'
    if (wasShown && !isShown) tell()
    wasShown = isShown
  })
  observer.observe(document.body, {
    attributes: true,
    attributeFilter: ['style'],
    childList: true,
    subtree: true,
  })
  return () => observer.disconnect()
}
