import DOMPurify from 'dompurify'
import type { HostedFrame, HostedFrames } from '../platform'

type Given = Parameters<HostedFrames['open']>

/** The part of the provider's script that the app needs. */
interface Library {
  Apm: { ConsumerAuth: { invoke(how: { mandateChallenge: boolean }): unknown } }
}

const scripts = new Map<string, Promise<void>>()

/** Loads a script only once: a second run would fail where it declares something. */
function loadOnce(address: string, load: (address: string) => Promise<void>): Promise<void> {
  const loading = scripts.get(address) ?? load(address)
  scripts.set(address, loading)
  loading.catch(() => scripts.delete(address))
  return loading
}

interface OpenFrame extends HostedFrame {
  /** Ends when the provider's scripts run, and rejects when one can't be had. */
  isReady: Promise<unknown>
}

/** `isSilent`: only the provider's script hears the frame, which therefore comes once that script runs. */
export function openFrame(
  place: Given[0],
  { host, isSilent, markup, title }: Given[1] & { isSilent?: boolean },
  hear: Given[2],
  loadScript: (address: string) => Promise<void>,
): OpenFrame {
  const { origin } = new URL(host, location.href)
  const isTheirs = (address: string) => address.startsWith(`${origin}/`)
  const content = DOMPurify.sanitize(markup, {
    ADD_TAGS: ['iframe'],
    ADD_ATTR: ['allow', 'scrolling'],
    RETURN_DOM_FRAGMENT: true,
  })!
  // Scripts in cleaned markup don't run.
  const sent = new DOMParser().parseFromString(markup, 'text/html')
  const addresses = Array.from(sent.scripts, ({ src }) => src).filter(isTheirs)
  const isReady = Promise.all(addresses.map((address) => loadOnce(address, loadScript)))
  isReady.catch(() => {})

  for (const frame of content.querySelectorAll('iframe')) {
    const address = frame.src
    frame.title = title
    if (!isTheirs(address)) frame.remove()
    else if (isSilent) {
      frame.removeAttribute('src')
      const start = () => frame.setAttribute('src', address)
      isReady.then(start, () => {})
    }
  }
  place.replaceChildren(content)

  const listen = (event: MessageEvent) => {
    const isOurs = [...place.querySelectorAll('iframe')].some((frame) => frame.contentWindow === event.source)
    if (event.origin === origin && isOurs) hear(event.data)
  }
  addEventListener('message', listen)

  return {
    isReady,
    async askBank() {
      await isReady
      const { FreedomPay } = globalThis as unknown as { FreedomPay: Library }
      await FreedomPay.Apm.ConsumerAuth.invoke({ mandateChallenge: true })
    },
    close() {
      removeEventListener('message', listen)
      place.replaceChildren()
    },
  }
}
