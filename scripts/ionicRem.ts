import type { Plugin } from 'vite'

/** Ionic's styles assume a root size of 16 px; this app's is 10 px. */
export function ionicRem(): Plugin {
  return {
    name: 'ionic-rem',
    transform: {
      filter: { id: /@ionic\/core\/components\/.*\.js/ },
      handler(code) {
        if (!code.includes('rem')) return null
        const larger = code.replace(
          /(?<![\w#.])(-?\d*\.?\d+)rem\b/g,
          (_, size: string) => `${+(Number(size) * 1.6).toFixed(4)}rem`,
        )
        return { code: larger, map: null }
      },
    },
  }
}
