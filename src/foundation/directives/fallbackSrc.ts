import type { Directive } from 'vue'

const fallbacks = new WeakMap<HTMLImageElement, string>()

/** `v-fallback-src="address"` replaces a picture that fails to load. */
export const vFallbackSrc: Directive<HTMLImageElement, string> = {
  created(image, { value }) {
    fallbacks.set(image, value)
    image.addEventListener('error', () => {
      const fallback = fallbacks.get(image)
      if (fallback && image.getAttribute('src') !== fallback) image.src = fallback
    })
  },
  updated(image, { value }) {
    fallbacks.set(image, value)
  },
}
