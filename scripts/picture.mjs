/*
 * Starts the demonstration in this process, takes screenshots of three of its screens in a
 * phone-sized browser page, and lays them side by side on a second page, whose own screenshot
 * becomes app.jpg.
 */
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import './noon.mjs'
import { findBrowser, home } from './prepare.mjs'

/** Draws the picture of the README: three screens of the running demonstration. */
process.env.PORT = '5190'
process.env.BACKEND_PORT = '4190'
/**
 * Has to be put together before the import below, because start.mjs sets PORT to the backend's
 * port: read afterwards, this address would end in 4190 instead of 5190.
 */
const app = `http://localhost:${process.env.PORT}`
// A static import would run before the ports are set, and the servers would take their defaults.
await import('./start.mjs')

const phone = { width: 390, height: 760 }
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ viewport: phone, deviceScaleFactor: 2, hasTouch: true, isMobile: true })

const screens = []
async function draw(path, sign) {
  await page.goto(app + path)
  await page.getByText(sign).first().waitFor()
  // Pictures come in as people scroll, and fade.
  await page.waitForTimeout(2_000)
  screens.push((await page.screenshot()).toString('base64'))
}

await draw('/login?t=session-of-maya', 'Good')
await draw('/app/store/11', 'Garden bowl')
await draw('/partner/_demo/basket?with=lunch', 'Checkout')

const wall = await browser.newPage({ viewport: { width: 1200, height: 800 } })
await wall.setContent(`
  <style>
    body { margin: 0; padding: 30px; display: flex; justify-content: space-between; background: #f7f6fb }
    img { width: 360px; border-radius: 28px; box-shadow: 0 4px 24px #29275026 }
  </style>
  ${screens.map((screen) => `<img src="data:image/png;base64,${screen}">`).join('')}`)
await writeFile(join(home, 'app.jpg'), await wall.screenshot({ type: 'jpeg', quality: 82, fullPage: true }))
await browser.close()
// The servers run in this process and would keep it alive.
process.exit()
