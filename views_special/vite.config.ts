import { readdirSync } from 'node:fs'
import { defineConfig } from 'vite'
import { chosenBuild } from '../scripts/chosenBuild.ts'
import { contentSecurityPolicy } from '../scripts/contentSecurityPolicy.ts'

const home = import.meta.dirname

/** Pages lie in the build as they lie here. */
const pages = readdirSync(home, { recursive: true, encoding: 'utf8' }).filter((file) =>
  file.endsWith('.html'),
)

export default defineConfig({
  root: home,
  base: './',
  plugins: [chosenBuild(), contentSecurityPolicy()],
  build: {
    target: 'es2022',
    outDir: '../dist/views_special',
    emptyOutDir: true,
    rolldownOptions: { input: pages.map((page) => `${home}/${page}`) },
  },
})
