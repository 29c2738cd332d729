import { expect, test } from 'vitest'
import { changeMenu } from '../backend/site/menus'
import { itemNamed } from '../backend/site/offers'
import { checkAccess, expectFocus, inHaste, openApp } from './app'

const KITCHEN = 11

test('people find what they may eat on a store’s menu, and go on with it', async () => {
  const { page, address, backend, loseNetwork } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const tap = (name: string | RegExp) => button(name).tap()
  const heading = (name: string) => page.getByRole('heading', { name }).first()
  const dishes = () => page.locator('article h3').allTextContents()
  const begins = async (name: string) => expect.poll(async () => (await dishes())[0]).toContain(name)

  await page.goto(`${address}/login?t=session-of-maya`)
  await tap('Order')
  await tap('Green Kitchen')
  await heading('Green Kitchen').waitFor()
  await begins('Garden bowl')
  await checkAccess(page)
  // Screen readers say where people are.
  await expect.poll(() => page.locator(':focus').textContent()).toContain('Green Kitchen')

  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  /** Draws a finger from one share of the page's height to another, and lets it rest there for some milliseconds. */
  async function draw(from: number, to: number, rest = 0): Promise<void> {
    const { height } = page.viewportSize()!
    await touch('touchStart', { x: 150, y: from * height })
    for (let step = 1; step <= 10; step++) {
      await touch('touchMove', { x: 150, y: (from + ((to - from) * step) / 10) * height })
      await page.waitForTimeout(12)
    }
    await page.waitForTimeout(rest)
    await touch('touchEnd')
  }

  const day = (await button(/^Today/).boundingBox())!
  await tap(/^Today/)
  const next = page.evaluate(untilNextTap)
  await page.getByRole('radio').first().tap()
  await next
  // A tap on the day counts right after the window has closed.
  await page.touchscreen.tap(day.x + day.width / 2, day.y + day.height / 2)
  // A sheet goes with the finger that draws it down, and a list below it scrolls at once.
  await page.getByRole('radio').first().tap({ trial: true })
  await draw((await page.getByRole('heading', { name: 'Date' }).boundingBox())!.y / 844, 0.95)
  // Without the rest, the list would roll on, and the next tap only stop it.
  await inHaste(page, () => draw(0.8, 0.3, 200))
  await expect.poll(() => page.locator('main .content').evaluate((list) => list.scrollTop)).toBeGreaterThan(0)

  // A finger that scrolls back up in a sheet doesn't close it: what was chosen there would be lost.
  await button(/filter/i)
    .first()
    .tap()
  await page.getByRole('checkbox').first().tap()
  for (const height of [400, 844]) {
    await page.setViewportSize({ width: 390, height })
    await draw(0.9, 0.4)
    await draw(0.4, 0.95)
    await draw(0.4, 0.95)
    // A sheet that closes takes its time.
    await page.waitForTimeout(400)
    expect(await page.getByRole('checkbox', { checked: true }).count()).toBe(1)
  }
  await page.keyboard.press('Escape')

  await tap('Drinks')
  await begins('Lunch for 7.50')
  await tap('Food')
  await tap('Soups')
  await begins('Roast tomato soup')

  // The kitchen runs out of the dish while people look.
  changeMenu(backend.site, KITCHEN, () => {
    for (const size of itemNamed(backend.site.menus, KITCHEN, 'Roast tomato soup').menuItemLevels)
      size.hidden = true
  })
  await expect.poll(async () => (await dishes()).at(-1)).toContain('Out of Stock')

  await tap(/^Today/)
  await page.getByRole('radio').nth(1).tap()
  await button(/^Tomorrow/).waitFor()

  await tap('open search')
  await page.getByRole('searchbox').fill('halloumi')
  await page.keyboard.press('Enter')
  await begins('Garden bowl')
  await tap(/halloumi/)
  await begins('Garden bowl')

  await tap('store info')
  await page.waitForURL('**/app/store-info/11')
  await tap('Back')
  await heading('Green Kitchen').waitFor()

  await tap('Something sweet')
  await tap('Add Orchard apple')
  await button(/^1 item in cart/).waitFor()
  await expectFocus(button('Increase Orchard apple'))
  await tap('Remove Orchard apple')
  await expectFocus(button('Add Orchard apple'))
  await tap('Add Orchard apple')
  await tap('Increase Orchard apple')
  await checkAccess(page)

  await loseNetwork()
  await tap(/^2 items in cart/)
  await page.getByText('check your network connection').waitFor()
  await tap('OK')
  await page.context().setOffline(false)
  await tap(/^2 items in cart/)
  await heading('Basket').waitFor()
  await expect
    .poll(() => page.getByRole('group', { name: 'Orchard apple' }).getByRole('status').textContent())
    .toBe('2')
})

/** Runs in the page: resolves a moment after a window begins to close, when a hurried finger taps again. */
const untilNextTap = () =>
  new Promise((resolve) =>
    document.addEventListener('ionModalWillDismiss', () => setTimeout(resolve, 450), { once: true }),
  )
