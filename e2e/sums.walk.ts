import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp, tapImpatiently } from './app'

/** Rows of what an order came to, as people read them: what it is, and how much in pence. */
async function sumsIn(page: Page, place: 'ion-modal' | 'main'): Promise<[label: string, amount: number][]> {
  const rows = page.locator(place).locator('.sums .row')
  await rows.last().waitFor()
  const texts = await rows.evaluateAll((all) =>
    all.map((row) => [...row.children].map((part) => part.textContent)),
  )
  return texts.flatMap(([label = '', amount = '']) =>
    amount.includes('£')
      ? [[label, Math.round(Number(amount.replace('£', '').replace('−', '-')) * 100)]]
      : [],
  )
}

const added = (rows: readonly [string, number][]) => rows.reduce((sum, [, amount]) => sum + amount, 0)

test('people can add up an order wherever they look at it', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const order = async () => {
    await button('Order').tap()
    await page.waitForURL('**/app/latest-order**')
  }
  const signIn = async (who: string, basket: string) => {
    await page.goto(`${address}/partner/_demo/person?with=session-of-${who}`)
    await page.waitForURL('**/app/before-home')
    await page.goto(`${address}/partner/_demo/basket?with=${basket}`)
  }

  // A robot brings it, from an outlet with fees, a deposit and an offer.
  await signIn('maya', 'grill')
  await button('Proceed to Checkout').tap()
  await button('Delivery').tap()
  await page.getByText('4 Redcliffe Parade').waitFor()
  expect(await page.getByText('Terrace hatch').count()).toBe(0)
  // People can order once the price of the ride shows.
  await button('Pay with Credit £7.51').waitFor()
  await order()
  await page.getByText('Arriving at').waitFor()
  const dishes = backend.site.trades.of(101)[0]!.totalMerchandiseValue!
  const sums = await sumsIn(page, 'main')
  const cost = sums.findIndex(([name]) => name === 'Subtotal')
  expect(dishes + added(sums.slice(0, cost))).toBe(sums[cost]![1])
  expect(added(sums.slice(cost, -1))).toBe(sums.at(-1)![1])
  await button('Receipt').tap()
  expect(await sumsIn(page, 'ion-modal')).toEqual(sums)
  await button('Close').last().tap()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await button('Close').tap()
  await page
    .getByRole('listitem')
    .filter({ hasText: `£${(sums[cost]![1] / 100).toFixed(2)}` })
    .waitFor()

  // Campus cards and the company pay. Cancelling asks first, and people can say no.
  await signIn('kai', '67')
  await button('Proceed to Checkout').tap()
  await order()
  const paid = await sumsIn(page, 'main')
  expect(paid.map(([, amount]) => amount)).toEqual([-150, 1870, -1010, -860, 0])
  // When an order is changed, the same purses pay for it as before.
  await button('Edit').tap()
  await button('Proceed to Checkout').tap()
  await page.getByText(/^You’re changing order/).waitFor()
  await order()
  expect(await sumsIn(page, 'main')).toEqual(paid)
  await button('Cancel').tap()
  await button('No').tap()
  // On a small phone, "Yes" comes to lie below a slow finger that has tapped "Cancel".
  const { x, y } = (await button('Cancel').boundingBox())!
  await page.setViewportSize({ width: 390, height: Math.round(2 * (y - 12)) })
  await tapImpatiently(page, x + 60, y + 25, 450)
  await button('Yes').tap()
  await page.getByRole('heading', { name: 'Order cancelled' }).waitFor()
  await button('Close').tap()
  await page.getByText('Completed').tap()
  const cancelled = page.getByRole('listitem').filter({ hasText: 'Order cancelled' })
  expect(await cancelled.textContent()).not.toContain('£')

  // Where the site pays, no amounts show.
  await signIn('femi', 'shift')
  await order()
  await page.getByText('Galley counter').first().waitFor()
  expect(await page.locator('main').textContent()).not.toContain('£')

  // The order was done early. Its banner and its receipt say when.
  const [shift] = backend.site.trades.of(111)
  const done = new Date(shift!.requestedCompletionTime - 7 * 60_000)
  backend.site.trades.change(shift!.id, { state: 6, actualCompletionTime: done.getTime() })
  const time = `${done.getHours()}:${String(done.getMinutes()).padStart(2, '0')}`.padStart(5, '0')
  await page.reload()
  await page.getByText(`ready at ${time}`).first().waitFor()
  // Until it is collected, it stays among the orders under way, with its number.
  await button('Close').tap()
  const ready = page.getByRole('listitem').filter({ hasText: time })
  await ready.getByText('Your order is prepared').waitFor()
  await ready.getByText(`#${shift!.orderCallNumber}`, { exact: true }).waitFor()
})
