import { randomBytes } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** The keys of what the app stores. They are made once and stay out of the repository. */
export function writeSettings() {
  const file = join(import.meta.dirname, '../.env.local')
  const written = existsSync(file) ? readFileSync(file, 'utf8') : ''
  const keys = { VITE_STORAGE_KEY: 16, VITE_STORAGE_OLD_NONCE: 12 }
  const missing = Object.entries(keys).filter(([name]) => !written.includes(`${name}=`))
  if (!missing.length) return
  const lines = missing.map(([name, bytes]) => `${name}=${randomBytes(bytes).toString('base64')}\n`)
  // What somebody wrote may end without a line break.
  writeFileSync(file, lines.join('') + written, { mode: 0o600 })
}
