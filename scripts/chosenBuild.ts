import { loadEnv, type Plugin } from 'vite'

const home = `${import.meta.dirname}/..`

/** Brings in the settings of the build that `VITE_BUILD` names, and of no other. */
export function chosenBuild(): Plugin {
  const { VITE_BUILD, VITE_STORAGE_KEY = '' } = loadEnv('production', home)
  const folder = `${home}/src/foundation/settings/${VITE_BUILD || 'demonstration'}`
  return {
    name: 'chosen-build',
    config: () => ({
      resolve: { alias: { '#build': `${folder}/build.ts`, '#pages': `${folder}/pages.ts` } },
    }),
    configResolved({ command, logger }) {
      if (command !== 'build') return
      if (!VITE_BUILD) logger.warn('VITE_BUILD names no settings, so this is a build of the demonstration.')
      // Without the right key, nobody can sign in. The demonstration may be built without any, and then says so.
      if ((VITE_BUILD || VITE_STORAGE_KEY) && !/^[a-z\d+/]{22}==$/i.test(VITE_STORAGE_KEY))
        throw new Error('VITE_STORAGE_KEY must be 16 bytes in base64, the same for every release.')
    },
  }
}
