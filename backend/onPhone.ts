import { html, raw } from 'hono/html'
import { page } from './page'

/** A page that changes what the app keeps in this browser, and then opens the app. `change` sees the `store`. */
export const onPhone = (title: string, change: string, address: string) =>
  page(
    title,
    html`<p>One moment …</p>
      ${raw(`<script>
        const opening = indexedDB.open('keyval-store')
        opening.onupgradeneeded = () => opening.result.createObjectStore('keyval')
        opening.onsuccess = () => {
          const writing = opening.result.transaction('keyval', 'readwrite')
          const store = writing.objectStore('keyval')
          ${change}
          writing.oncomplete = () => location.replace(${inScript(address)})
        }
      </script>`)}`,
  )

/** A value as a script may hold it. */
export const inScript = (value: unknown): string => JSON.stringify(value).replaceAll('<', '\\u003c')
