import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

const folder = 'src/foundation/texts/'

/**
 * The English table holds twice as many texts as the screens name. Only those that they name load with the app;
 * the build moves the others to `rest.ts`, which follows after the first screen.
 */
export function textsOfScreens(): Plugin {
  const part = { named: {}, rest: {} }
  return {
    name: 'texts-of-screens',
    apply: 'build',
    enforce: 'pre',
    buildStart() {
      const named = keysIn('src')
      const texts = Object.entries(JSON.parse(readFileSync(`${folder}english.json`, 'utf8')) as object)
      part.named = Object.fromEntries(texts.filter(([key]) => named.has(key)))
      part.rest = Object.fromEntries(texts.filter(([key]) => !named.has(key)))
    },
    transform: {
      filter: { id: [`**/${folder}english.json`, `**/${folder}rest.ts`] },
      handler(_code, id) {
        return id.endsWith('.json')
          ? { code: JSON.stringify(part.named), map: null }
          : { code: `export default ${JSON.stringify(part.rest)}`, map: null }
      },
    },
  }
}

/** Whatever looks like a key in the sources, apart from the list of keys and from tests. */
function keysIn(sources: string): Set<string> {
  const files = readdirSync(sources, { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.(ts|vue)$/.test(file) && !/\.test\.ts$|texts\/keys\.ts$/.test(file),
  )
  return new Set(
    files.flatMap((file) => readFileSync(join(sources, file), 'utf8').match(/[A-Z_][A-Z0-9_/]+/g) ?? []),
  )
}
