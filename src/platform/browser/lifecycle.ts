import { pause } from '../pause'
import type { Lifecycle } from '../platform'

/** Milliseconds after which a server that doesn't send its page counts as one that can't be reached. */
const PATIENCE = 5_000
const RETRY_AFTER = 2_000

/** The script with which a page starts: it has another name in each release. */
const scriptOf = (page: Document) => page.querySelector('script[type=module]')?.getAttribute('src')

/** Whether the browser would get a page now. A redirect counts, too: some companies have their people sign in first. */
const hasPage = () =>
  fetch('/', { cache: 'reload', redirect: 'manual', signal: AbortSignal.timeout(PATIENCE) }).then(
    ({ status }) => status < 500,
    () => false,
  )

/** Starts once there is a page. Before, an error would take the place of the app, and of the number of an order. */
async function onceReached(start: () => void): Promise<void> {
  while (!(await hasPage())) await pause(RETRY_AFTER)
  start()
}

export function pageLifecycle(): Lifecycle {
  const onVisibility = (state: DocumentVisibilityState, tell: () => void) => {
    const listen = () => document.visibilityState === state && tell()
    document.addEventListener('visibilitychange', listen)
    return () => document.removeEventListener('visibilitychange', listen)
  }
  return {
    onPause: (tell) => onVisibility('hidden', tell),
    onResume: (tell) => onVisibility('visible', tell),
    reload: () => void onceReached(() => location.replace('/')),
    renew: () => void onceReached(() => location.reload()),
    isRenewed() {
      const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
      return visit?.type === 'reload'
    },
    async isReplaced() {
      // The new page takes the place of the old one in the browser's cache, too.
      const asked = fetch(location.href, { cache: 'reload', signal: AbortSignal.timeout(PATIENCE) })
      const page = await asked.then((reply) => reply.text()).catch(() => '')
      const script = scriptOf(new DOMParser().parseFromString(page, 'text/html'))
      // Without a script, it is somebody else's page, such as that of a hotel's network.
      return !!script && script !== scriptOf(document)
    },
    leave() {},
  }
}
