/** What the card library takes as the end of the bank's question. */
const ANSWERED = { type: 'ThreeDS2ChallengeNotification', payload: {} }

/**
 * Tells the card library when a customer's bank has finished asking, which it doesn't notice by itself. The frame in
 * which the bank asked is back on a page of our own then.
 */
export function watchBankFrame(page: Window): () => void {
  const followed = new WeakSet<Element>()
  const follow = () => {
    const frame = page.document.querySelector<HTMLIFrameElement>('iframe[name=lightBoxIframe]')
    if (!frame || followed.has(frame)) return
    followed.add(frame)
    let hasAsked = false
    frame.addEventListener('load', () => {
      if (!isOurs(frame)) hasAsked = true
      else if (hasAsked) page.postMessage(ANSWERED, page.location.origin)
    })
  }
  const observer = new MutationObserver(follow)
  observer.observe(page.document, { childList: true, subtree: true })
  return () => observer.disconnect()
}

/** Whether a frame shows a page of ours. Browsers let nobody read that of a bank, nor a page of ours in a sandbox. */
function isOurs(frame: HTMLIFrameElement): boolean {
  try {
    return Boolean(frame.contentDocument ?? frame.contentWindow?.document)
  } catch (refusal) {
    return /sandbox/i.test(String(refusal))
  }
}
