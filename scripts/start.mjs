/*
 * Installs packages and keys where they are missing, then runs the backend and after it the
 * development server in this one process.
 */
import { home, installPackages } from './prepare.mjs'
import { writeSettings } from './settings.mjs'

installPackages()
writeSettings()

/**
 * Imported only now, since the installation above may just have brought it.
 */
const { createServer, runnerImport } = await import('vite')

const port = Number(process.env.PORT ?? 5173)
const backendPort = Number(process.env.BACKEND_PORT ?? 4100)

process.env.PORT = String(backendPort)
await runnerImport(`${home}/backend/serve.ts`)

process.env.BACKEND = `http://localhost:${backendPort}`
const app = await createServer({ root: home, mode: process.env.MODE, server: { port, host: true } })
await app.listen()
console.log('\nThe app is ready. Open it at phone size:')
app.printUrls()
