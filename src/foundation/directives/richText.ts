import DOMPurify, { type Config } from 'dompurify'
import type { Directive } from 'vue'
import { useServices } from '../screens/screen'

/** Markup that could pass for a part of the app itself. */
const notForTexts = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['style', 'class', 'id', 'name'],
  RETURN_DOM_FRAGMENT: true,
} satisfies Config

/**
 * Shows rich text of the backend: the only way that markup from outside gets onto a screen.
 * Its links open in a browser and never take the app away.
 *
 * `const vRichText = useRichText()`, then `<div v-rich-text="description" />`.
 */
export function useRichText(): Directive<HTMLElement, string | null | undefined> {
  const use = useServices()
  const show = (element: HTMLElement, html: string | null | undefined) =>
    element.replaceChildren(DOMPurify.sanitize(html ?? '', notForTexts) ?? '')

  return {
    created(element, { value }) {
      show(element, value)
      element.addEventListener('click', (tap) => {
        const link =
          tap.target instanceof Element ? tap.target.closest('a[href]')?.getAttribute('href') : null
        if (!link) return
        tap.preventDefault()
        if (!link.startsWith('#')) use.notices.openLink(link)
      })
    },
    updated(element, { value, oldValue }) {
      if (value !== oldValue) show(element, value)
    },
  }
}
