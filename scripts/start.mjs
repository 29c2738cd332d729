import { home, installPackages, writeSettings } from './prepare.mjs'

installPackages()
writeSettings()

const { createServer, runnerImport } = await import('vite')

const backendPort = Number(process.env.BACKEND_PORT ?? 4100)
process.env.BACKEND = `http://localhost:${backendPort}`

if (!process.argv.includes('--app-only')) {
  const { module: backend } = await runnerImport(`${home}/backend/serve.ts`)
  await backend.serve(backendPort)
}

const app = await createServer({ root: home, server: { port: Number(process.env.PORT ?? 5173), host: true } })
await app.listen()
console.log('\nThe app is ready. Open it at phone size:')
app.printUrls()
