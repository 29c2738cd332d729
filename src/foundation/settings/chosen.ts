import type { BuildSettings } from './build'
import { demonstration } from './demonstration/build'

/** A build has a folder beside `demonstration` and a line here; `VITE_BUILD` names it when the app is built. */
const builds: Record<string, BuildSettings> = { demonstration }

const name = import.meta.env.VITE_BUILD ?? 'demonstration'

export const buildSettings = builds[name] ?? unknownBuild()

function unknownBuild(): never {
  throw new Error(`VITE_BUILD names no build that is known here: ${name}`)
}
