/** What the card library takes as the end of the bank's question. */
const ANSWERED = { type: 'ThreeDS2ChallengeNotification', payload: {} }

/**
 * The card library doesn't notice by itself that a bank has asked its customer, and has let them go. Then the frame in
 * which it asked is back on a page of our own.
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

/** Whether a frame has a page of ours. Nobody may read that of a bank; of our own, only one in a sandbox refuses. */
function isOurs(frame: HTMLIFrameElement): boolean {
  try {
    return Boolean(frame.contentDocument ?? frame.contentWindow?.document)
  } catch (refusal) {
    return /sandbox/i.test(String(refusal))
  }
}
