import { loadEnv, type Plugin } from 'vite'

const home = `${import.meta.dirname}/..`

/** Brings in the settings of the build that `VITE_BUILD` names, and of no other. */
export function chosenBuild(): Plugin {
  const { VITE_BUILD } = loadEnv('production', home)
  const folder = `${home}/src/foundation/settings/${VITE_BUILD ?? 'demonstration'}`
  return {
    name: 'chosen-build',
    config: () => ({
      resolve: { alias: { '#build': `${folder}/build.ts`, '#pages': `${folder}/pages.ts` } },
    }),
    configResolved({ command, logger }) {
      if (command === 'build' && !VITE_BUILD)
        logger.warn('VITE_BUILD names no settings, so this is a build of the demonstration.')
    },
  }
}
