import { existsSync, readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'
import { expect, test } from 'vitest'
import laterEnglish from '../foundation/texts/laterEnglish.json'
import { dailyScreens } from './dailyScreens'

const source = dirname(import.meta.dirname)
/** The files that a file imports. Imported types don't count. */
const brought =
  /^(?:import|export)(?! type) [^'"]*?from '(\.[^']+)'|lateComponent\(\s*\(\) => import\('([^']+)'/gm

interface Brought {
  text: string
  /** The file that was first to import it. */
  by: string
}

function follow(file: string, seen: Map<string, Brought>, by = ''): void {
  if (seen.has(file)) return
  const text = readFileSync(file, 'utf8')
  seen.set(file, { text, by })
  for (const [, early, late] of text.matchAll(brought)) {
    const path = join(dirname(file), (early ?? late)!)
    const found = [`${path}.ts`, `${path}/index.ts`, path].find((each) => existsSync(each))
    if (found && /\.(ts|vue)$/.test(found)) follow(found, seen, file)
  }
}

test('what the start and the daily screens say is in english.json', () => {
  const seen = new Map<string, Brought>()
  follow(`${source}/main.ts`, seen)
  for (const load of Object.values(dailyScreens)) {
    if (typeof load !== 'function') continue
    const [path] = /[\w/]+Screen\.vue/.exec(load.toString())!
    follow(join(source, path.replace(/^\/src/, '')), seen)
  }
  expect(seen.size).toBeGreaterThan(500)

  const isLater = (word: string) => Object.hasOwn(laterEnglish, word)
  const misplaced = [...seen].flatMap(([file, { by, text }]) =>
    [...text.matchAll(/'([A-Z\d_&%-]+)'/g)]
      .map(([, word]) => word!)
      .filter(isLater)
      .map((word) => `${word} in ${relative(source, file)}, which ${relative(source, by)} imports`),
  )
  expect(misplaced, 'texts to move to english.json, unless their file can come later').toEqual([])
})
