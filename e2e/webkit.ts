import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { Builder, By, type WebDriver, type WebElement } from 'selenium-webdriver'
import { DriverService } from 'selenium-webdriver/remote'
import { onTestFinished, vi } from 'vitest'

/** A page in the engine of iPhones, on a screen that nobody sees. It ends with the walk. */
export async function openWebKit(): Promise<WebDriver> {
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1024x1024x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  onTestFinished(() => void screen.kill())
  const [display] = await once(screen.stdio[3]!, 'data')

  const service = new DriverService.Builder('WebKitWebDriver')
    .setLoopback(true)
    .setEnvironment({ ...process.env, DISPLAY: `:${String(display).trim()}` })
    .build()
  onTestFinished(() => service.kill())
  const page = await new Builder()
    .usingServer(await service.start())
    .withCapabilities({ browserName: 'MiniBrowser' })
    .build()
  onTestFinished(() => page.quit())
  await page.manage().window().setRect({ x: 0, y: 0, width: 390, height: 900 })
  return page
}

/** Waits until these words can be seen. */
export const see = (page: WebDriver, words: string): Promise<WebElement> => find(page, `//*[${says(words)}]`)

/** Taps a button once the app takes taps there. */
export async function tap(page: WebDriver, name: string): Promise<void> {
  const button = await find(
    page,
    `//html[not(.//*[@data-taps='off'])]//button[not(@aria-disabled='true')][${says(name)} or @aria-label='${name}']`,
  )
  // People need a moment, too, and the app takes a sooner tap for a stray one.
  await page.sleep(700)
  await button.click()
}

const says = (words: string) => `normalize-space()="${words}"`

const find = (page: WebDriver, path: string): Promise<WebElement> =>
  vi.waitFor(async () => {
    for (const found of await page.findElements(By.xpath(path))) if (await found.isDisplayed()) return found
    throw new Error(`Nothing to see at ${path}`)
  })
