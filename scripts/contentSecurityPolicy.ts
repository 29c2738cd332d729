import type { Plugin } from 'vite'

/** Hosts that the build's settings name beside the app's own, separated by blanks. */
const hosts = process.env.ALLOWED_HOSTS ?? ''

const policy = [
  `default-src 'self' ${hosts}`,
  `script-src 'self' 'wasm-unsafe-eval' ${hosts}`,
  // Ionic and Vue place styles on elements.
  `style-src 'self' 'unsafe-inline'`,
  `img-src 'self' data: blob: ${hosts}`,
  // News show pages of whoever the site works with, and cards are asked for in frames, by each bank on a page of its own.
  `frame-src 'self' https: ${hosts}`,
  `object-src 'none'`,
  `base-uri 'self'`,
  // The default says nothing about forms.
  `form-action 'self' https: ${hosts}`,
]
  .map((rule) => rule.trim())
  .join('; ')

/** The built page carries its policy; the development server needs inline scripts and goes without. */
export function contentSecurityPolicy(): Plugin {
  return {
    name: 'content-security-policy',
    apply: 'build',
    transformIndexHtml: () => [
      {
        tag: 'meta',
        attrs: { 'http-equiv': 'Content-Security-Policy', content: policy },
        injectTo: 'head-prepend',
      },
    ],
  }
}
