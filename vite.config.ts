import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { chosenBuild } from './scripts/chosenBuild.ts'
import { contentSecurityPolicy } from './scripts/contentSecurityPolicy.ts'
import { ionicParts } from './scripts/ionicParts.ts'
import { ionicRem } from './scripts/ionicRem.ts'
import { surveyHost } from './scripts/surveyHost.ts'

const backend = process.env.BACKEND ?? 'http://localhost:4100'

/** The app reaches the demonstration site's hosts on its own origin, so no cross-origin question goes ahead of a request. */
const hosts = {
  '/partner': { target: backend, rewrite: (path: string) => path.replace(/^\/partner/, '') || '/' },
  '/logs': { target: backend, rewrite: (path: string) => path.replace(/^\/logs/, '') },
  '/images': { target: backend },
  '/documents': { target: backend },
  ...surveyHost(backend),
}

export default defineConfig({
  plugins: [
    chosenBuild(),
    ionicParts(),
    ionicRem(),
    vue({ template: { compilerOptions: { isCustomElement: (tag) => tag.startsWith('ion-') } } }),
    contentSecurityPolicy(),
  ],
  // No component here is written with options.
  define: { __VUE_OPTIONS_API__: false },
  // An export for each text would cost every test file 100 ms.
  json: { namedExports: false },
  resolve: { alias: { 'vue-router': `${import.meta.dirname}/scripts/noRouter.ts` } },
  server: { proxy: hosts },
  preview: { proxy: hosts },
  optimizeDeps: { rolldownOptions: { plugins: [ionicRem()] } },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 700,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      treeshake: {
        // Ionic's modules say that they have side effects, which would bring in every component.
        moduleSideEffects: (id) => !/node_modules\/(@ionic|ionicons|@stencil)\/.*\.m?js/.test(id),
      },
    },
  },
  test: {
    include: ['{src,backend,testing,views_special}/**/*.test.ts'],
    environment: 'node',
    setupFiles: 'testing/patience.ts',
    // Late in the evening, an order that waits for some minutes would be for another day.
    fakeTimers: { now: new Date().setHours(12, 0, 0, 0) },
    env: { VITE_STORAGE_KEY: btoa('made up for test'), VITE_STORAGE_OLD_NONCE: btoa('early builds') },
  },
})
