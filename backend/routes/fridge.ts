import { sumOf } from '../../src/foundation/values/lists'
import { body, signedIn, storeOf, type Family } from '../family'
import { LostReply } from '../orders/mishap'
import { placeOrder } from '../orders/placeOrder'
import type { FridgeVisit } from '../site/Fridge'
import type { Site } from '../site/site'

const refused = (message: string) => ({ success: false, message })

/** The vending fridge, as phones know it. */
const fridge: Family = (app, site) => {
  const { cardProvider, fridge: door } = site

  app.post('/selecta/preAuth', async (c) => {
    const { cardId, isAllowanceSelected = false } = await body<{
      cardId: string
      isAllowanceSelected: boolean
    }>(c)
    const account = signedIn(c)
    const mishap = door.mishap('hold')
    if (mishap === 'silent') throw new LostReply()
    if (mishap) return c.json(refused('Your bank holds no money for this'))
    const { currency = '', selectaConfig } = storeOf(site, door.storeId)
    const visit = door.hold(account, isAllowanceSelected)
    const amount = selectaConfig?.selectaPreauthAmount ?? 0
    const { message, successful, ...asked } = cardProvider.charge(
      account,
      { token: String(cardId), amount, currency, what: 'On hold' },
      (id) => {
        visit.chargeId = id
        // The money is only on hold until the door is shut.
        return false
      },
    )
    if (!successful && !asked.requires_action) return c.json(refused(message ?? ''))
    return c.json({ success: true, selectaTransactionId: visit.id, ...asked })
  })

  app.post('/selecta/connectV2', async (c) => {
    const { data = '{}', selectaTransactionId } = await body<{ data: string; selectaTransactionId: number }>(
      c,
    )
    const visit = door.visitOf(signedIn(c), selectaTransactionId)
    const mishap = door.mishap('unlock')
    // The same customer may ask again, since the answer may have been lost.
    const isTaken = door.open !== undefined && door.open !== visit
    if (mishap === 'refused' || isTaken) return c.json(refused('The fridge is in use'))
    const { data: code } = JSON.parse(data) as { data?: string }
    if (!visit?.chargeId || code !== door.code) return c.json(refused('This isn’t the code of a fridge'))
    visit.isOpen = true
    if (mishap === 'silent') throw new LostReply()
    return c.json({ success: true, selectaTransactionId })
  })

  app.post('/selecta/receiptV2', async (c) => {
    const { selectaTransactionId } = await body<{ selectaTransactionId: number }>(c)
    const visit = door.visitOf(signedIn(c), selectaTransactionId)
    if (!visit) return c.json(refused('There is no such purchase'))
    await visit.isShut
    const mishap = door.mishap('receipt')
    if (mishap === 'silent') throw new LostReply()
    return c.json(mishap ? refused('The fridge can’t tell what you took') : { success: true })
  })

  app.get('/selecta/orders', (c) => {
    const own = site.trades.of(signedIn(c).customer.id).filter(({ storeId }) => storeId === door.storeId)
    const orderList = own.map(({ id, submitTime, tradeItems }) => ({
      orderJson: JSON.stringify({
        instantid: String(id),
        when: submitTime,
        currency: 'GBP',
        rows: tradeItems.map(({ description, price, quantity }) => ({
          quantity,
          // The description begins with the quantity.
          productName: description.replace(/^\d+ /, ''),
          price: price / quantity / 100,
          tax: 0,
        })),
      }),
    }))
    return c.json({ orderList })
  })
}

/** Ends a visit when the door is shut, and makes an order of what was taken. */
export function shutFridge(site: Site, visit: FridgeVisit): void {
  visit.isOpen = false
  const { account, chargeId, id, taken, usesAllowance } = visit
  const { menu } = site.menus.get(site.fridge.storeId)!
  const levels = menu
    .flatMap(({ menuSubcategories }) => menuSubcategories.flatMap(({ menuItems }) => menuItems))
    .flatMap(({ menuItemLevels }) => menuItemLevels)
  const prices = taken.map((levelId) => levels.find((level) => level.id === levelId)?.price ?? 0)
  const total = sumOf(prices, (price) => price)
  const [allowance] = usesAllowance ? account.allowances : []
  const given = allowance ? Math.min(total, allowance.amountLimit - allowance.amountSpent) : 0
  if (taken.length) {
    const cart = taken.map((menuItemLevelId) => ({ menuItemLevelId, quantity: 1, modifierObjects: [] }))
    placeOrder(site, account, {
      storeId: site.fridge.storeId,
      type: 3,
      uuid: `fridge-${id}`,
      cart,
      paymentChargeId: chargeId,
      creditAllowanceMap: allowance && given > 0 ? { [allowance.allowanceId]: given } : {},
    })
    if (total > given)
      site.statement.add(account, {
        id: chargeId,
        by: 'card on hold',
        amount: total - given,
        currency: 'gbp',
        what: 'Fridge',
      })
  }
  visit.shut()
}

export default fridge
