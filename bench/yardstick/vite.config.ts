/*
 * Builds this folder's pages into `.bench/yardstick`. That lies outside the root, where Vite
 * empties a folder only when told to.
 */
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'

export default defineConfig({
  root: import.meta.dirname,
  plugins: [vue({ template: { transformAssetUrls: false } })],
  build: { target: 'es2022', outDir: '../../.bench/yardstick', emptyOutDir: true },
})
