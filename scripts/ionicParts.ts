import type { Plugin } from 'vite'

const whole = '@ionic/vue'
const part = `${whole}?part=`

/**
 * All of Ionic's Vue components lie in one file, so whoever needs one would load what any other uses. The build takes
 * the file apart: it becomes a list of modules with one component each, which come with the screens that need them.
 * This saves 210 kB when the side menu first opens, and nothing on the first screen, which needs none of them.
 */
export function ionicParts(): Plugin {
  let file = ''
  return {
    name: 'ionic-parts',
    apply: 'build',
    enforce: 'pre',
    async resolveId(id, importer) {
      if (id.startsWith(part)) return file + id.slice(whole.length)
      if (id === whole) file ||= (await this.resolve(id, importer, { skipSelf: true }))?.id ?? ''
      return null
    },
    transform: {
      filter: { id: /@ionic\/vue\/dist\/index\.js/ },
      handler(code, id) {
        const [exports = '', names = ''] = /^export \{([^}]*)\};/m.exec(code) ?? []
        const component = id.split('?part=')[1]
        if (component) return code.replace(exports, `export { ${component} }`)
        return names
          .replace(/\w+/g, (name) => `export { ${name} } from '${part}${name}'`)
          .replaceAll(',', '\n')
      },
    },
  }
}
