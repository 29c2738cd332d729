import type { Building } from '../../src/buildings/building'
import type { StoreMenu } from '../../src/catalogue/records/menu'
import type { ModifierGroup } from '../../src/catalogue/records/modifiers'
import type { Store } from '../../src/catalogue/records/store'
import type { Allowance } from '../../src/customer/allowance'
import type { Customer } from '../../src/customer/customer'

async function ask<Reply>(path: string, sent?: object): Promise<Reply> {
  const headers = { 'X-Auth-Token': 'session-of-maya' }
  const question = sent && { method: 'POST', body: JSON.stringify(sent) }
  const reply = await fetch(`/partner${path}`, { headers, ...question })
  return reply.json() as Promise<Reply>
}

export const askCustomer = () => ask<Customer>('/customer/retrieve')
export const askBuildings = () => ask<Building[]>('/building/list')
export const askStores = () => ask<Store[]>('/store/listV2')
export const askMenu = async (storeId: number) =>
  (await ask<[{ menu: StoreMenu }]>(`/menu/listV4?storeIds=${storeId}`))[0].menu
export const askModifiers = (storeId: number) => ask<ModifierGroup[]>(`/modifier?storeId=${storeId}`)
export const askPrice = (cart: readonly object[]) =>
  ask<{ cartPrice: number }>('/cart', { storeId: 11, type: 7, cart })
export const askCredit = () => ask<{ creditAmount: number }>('/customer/creditAmount')
export const askAllowances = () =>
  ask<Allowance[]>('/customer/employeeAllowance', { storeId: 11, buildingId: 1, tradeType: 7 })

interface Named {
  id: number
  name: string
  photoFilename?: string
}
export const askAllergens = (storeId: number) => ask<Named[]>('/nutrition/allergensV2', { storeId })
export const askDietaryLabels = () => ask<Named[]>('/nutrition/dietaryLabels')
