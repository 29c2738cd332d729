/*
 * Orders a coffee with keys alone, from the landing screen to the help on the placed order. The
 * helper press moves by Tab until the wanted control has the focus, checks at each step that the
 * control in focus isn't cut off, and then presses Enter. Between presses, the test checks where
 * the focus lands: on the heading of a new screen, in a window that opened, or back on the button
 * that opened it. Since press starts from wherever the focus is, a lost focus also lengthens the
 * way to the next control.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { expectFocus, openApp } from './app'

/** More steps than a long menu needs. After so many, a control can't be reached at all. */
const MOST_STEPS = 80

/** The control with the focus, if an edge of the screen cuts it off; else null. */
const cutOff = (page: Page): Promise<string | null> =>
  page.evaluate(() => {
    const { left, right, width } = document.activeElement!.getBoundingClientRect()
    // Only the sides count, as a page may scroll up and down. On a screen 390 wide, a control from
    // -5 to 100 is cut off, but one 400 wide passes, because it can't fit anyway.
    const isWhole = (left >= 0 && right <= innerWidth) || width > innerWidth
    return isWhole ? null : document.activeElement!.textContent
  })

test('people order a coffee and follow it without touching the screen', async () => {
  const { page, address } = await openApp()
  // Without exact, 'Order' would also find 'Order ready for'. Playwright ignores exact for a
  // regular expression, which sets its own bounds.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const heading = (name: string | RegExp) => page.getByRole('heading', { name })
  /** Goes from control to control, as the keyboard does, and presses this one. */
  async function press(control: ReturnType<typeof button>): Promise<void> {
    await control.first().waitFor()
    // Matches the control only while it has the focus, so its count tells whether the keys have
    // arrived.
    const focused = control.and(page.locator(':focus'))
    // If the control already has the focus, no Tab is pressed.
    for (let step = 0; step < MOST_STEPS && !(await focused.count()); step++) {
      await page.keyboard.press('Tab')
      expect(await cutOff(page), 'Cut off').toBeNull()
    }
    // The loop also ends when its steps run out, and this tells the two endings apart.
    expect(await focused.count(), `Within reach: ${await control.first().textContent()}`).toBe(1)
    // While a price is worked out, its button is grey.
    await expect.poll(() => focused.isEnabled()).toBe(true)
    await page.keyboard.press('Enter')
  }
  // A closing window stays in the page for a while, so the next step waits until it's gone.
  const gone = () => page.locator('ion-modal').waitFor({ state: 'detached' })

  await page.goto(`${address}/login?t=session-of-maya`)
  await heading(/^Good .*, Maya/).waitFor()
  await press(button('More'))
  await expectFocus(page.getByRole('navigation', { name: 'Menu' }))
  await page.keyboard.press('Escape')
  await expectFocus(button('More'))

  await press(button('Order'))
  await expectFocus(heading('Nearby outlets'))
  await press(button('Corner Coffee'))
  await expectFocus(heading('Corner Coffee'))
  await press(button('Add Flat white'))
  await expectFocus(page.getByRole('dialog', { name: 'Flat white' }))
  await press(button('Mark this menu item as favourite'))
  await page.locator('ion-toast').waitFor()
  await page.keyboard.press('Escape')
  await gone()
  await press(button('Add Flat white'))
  await press(button(/^Add to cart/))
  await gone()
  // Once the dish is in the cart, the focus is expected on the button that adds another.
  await expectFocus(button('Increase Flat white'))

  await press(button(/in cart/))
  await expectFocus(heading('Basket'))
  await press(button('Scan'))
  await expectFocus(page.getByRole('dialog', { name: 'Scan code' }))
  await page.keyboard.press('Escape')
  await gone()
  await expectFocus(button('Scan'))
  await press(button('Edit Flat white'))
  await expectFocus(page.getByRole('dialog', { name: 'Flat white' }))
  await page.keyboard.press('Escape')
  await gone()
  await expectFocus(button('Edit Flat white'))
  await press(button(/^Proceed to Checkout/))
  // The alert must hold the focus first, or Tab would set out from the screen behind it.
  await page.locator('ion-alert :focus').waitFor()
  await press(button('No, thanks'))
  await expectFocus(heading('Checkout'))
  await press(button(/Order ready for/))
  await expectFocus(page.getByRole('dialog', { name: 'Order ready for' }))
  await page.keyboard.press('Escape')
  await gone()
  await expectFocus(button(/Order ready for/))
  await press(button('Order'))
  await expectFocus(heading(/^Order #/))
  await press(button('Help & support'))
  await press(button('Can I change an order?'))
  await page.locator('ion-alert :focus').waitFor()
  await page.keyboard.press('Escape')
  await expectFocus(button('Can I change an order?'))
})
