import { readdirSync } from 'node:fs'
import { defineConfig } from 'vite'
import { contentSecurityPolicy } from '../scripts/contentSecurityPolicy.ts'

const home = import.meta.dirname

/** Each folder with an `index.html` is a page. */
const pages = readdirSync(home, { recursive: true, encoding: 'utf8' }).filter((file) =>
  /^[\w-]+[\\/]index\.html$/.test(file),
)

export default defineConfig({
  root: home,
  base: './',
  plugins: [contentSecurityPolicy()],
  build: {
    target: 'es2022',
    outDir: '../dist/views_special',
    emptyOutDir: true,
    rolldownOptions: { input: pages.map((page) => `${home}/${page}`) },
  },
})
