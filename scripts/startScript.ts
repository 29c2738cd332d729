import { Visitor, type ESTree, type Plugin, type Rollup } from 'vite'
import { changedLater } from './changedLater.ts'

/**
 * Browsers keep what they have compiled of plain scripts for the next visit, but not of modules: the start of the app
 * would be read anew each time. So the page gets what it needs at once as one plain script. The modules of the start
 * stay for the screens that come later, and only hand on what the script has made.
 */
export function startScript(): Plugin {
  return {
    name: 'start-script',
    apply: 'build',
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const page = bundle['index.html']
        const entry = Object.values(bundle).find((file) => file.type === 'chunk' && file.isEntry)
        if (page?.type !== 'asset' || entry?.type !== 'chunk') throw new Error('There is no page to start')
        const scripts = partsOf(entry, bundle).map((chunk) => {
          const { exports, script } = toScript(chunk.fileName, chunk.code, this.parse(chunk.code))
          chunk.code = handOn(chunk.fileName, exports)
          return script
        })
        const source = `'use strict';var startParts={};${scripts.join('\n')}`
        const script = this.getFileName(
          this.emitFile({ type: 'asset', name: 'start.js', source: plainLetters(source) }),
        )
        const html = String(page.source)
        page.source = html
          .replace(/<script type="module"[^>]*>/, `<script defer src="/${script}">`)
          .replace(/\s*<link rel="modulepreload"[^>]*>/g, '')
        if (page.source === html) throw new Error('The page starts in another way')
      },
    },
  }
}

/** A single other letter would make the browser keep the whole script in letters of double width. */
const plainLetters = (script: string) =>
  script.replace(/[\u0080-\uffff]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`)

/** The chunk after all that it needs: mostly it stands alone, but some packages bring a helper of the bundler. */
function partsOf(chunk: Rollup.OutputChunk, bundle: Rollup.OutputBundle): Rollup.OutputChunk[] {
  const needed = chunk.imports.flatMap((name) => partsOf(bundle[name] as Rollup.OutputChunk, bundle))
  return [...new Set([...needed, chunk])]
}

/** Takes its names from the parts before it, and leaves what it exports under its own. */
function toScript(fileName: string, code: string, program: ESTree.Program) {
  const exported = new Map<string, string>()
  let script = ''
  let done = 0
  const replace = ({ start, end }: ESTree.Span, text: string) => {
    script += code.slice(done, start) + text
    done = end
  }
  const refuse = () => {
    throw new Error(`${fileName} exports in an unexpected way`)
  }
  new Visitor({
    ImportDeclaration(node) {
      const names = node.specifiers.map((each) => {
        if (each.type !== 'ImportSpecifier') throw new Error(`${fileName} takes a whole module`)
        return `${nameOf(each.imported)}:${each.local.name}`
      })
      replace(node, `const{${names.join()}}=startParts[${lastOf(node.source.value)}];`)
    },
    ExportDefaultDeclaration: refuse,
    ExportAllDeclaration: refuse,
    ExportNamedDeclaration(node) {
      if (node.declaration) refuse()
      for (const { exported: name, local } of node.specifiers) exported.set(nameOf(name), nameOf(local))
      replace(node, '')
    },
    MetaProperty(node) {
      if (node.meta.name === 'import') replace(node, '{url:document.baseURI}')
    },
  }).visit(program)
  script += code.slice(done)
  const changed = changedLater(program, new Set(exported.values()))
  if (changed)
    throw new Error(`${changed} of ${fileName} changes after the start, which no other part would see`)
  const left = Array.from(exported, ([name, local]) => `${name}:${local}`)
  return {
    exports: [...exported.keys()],
    script: `(()=>{${script}\nstartParts[${lastOf(fileName)}]={${left.join()}}})();`,
  }
}

function handOn(fileName: string, exports: readonly string[]): string {
  const taken = exports.map((name, place) => `${name}:x${place}`)
  const given = exports.map((name, place) => `x${place} as ${name}`)
  return `const{${taken.join()}}=startParts[${lastOf(fileName)}];export{${given.join()}};`
}

const lastOf = (path: string) => JSON.stringify(path.slice(path.lastIndexOf('/') + 1))

const nameOf = (node: ESTree.ModuleExportName) => (node.type === 'Literal' ? node.value : node.name)
