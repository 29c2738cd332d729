import type { Building } from '../../src/buildings/building'
import type { Store } from '../../src/catalogue/records/store'
import type { Customer } from '../../src/customer/customer'

async function ask<Reply>(path: string): Promise<Reply> {
  const reply = await fetch(`/partner${path}`, { headers: { 'X-Auth-Token': 'session-of-maya' } })
  return reply.json() as Promise<Reply>
}

export const askCustomer = () => ask<Customer>('/customer/retrieve')
export const askBuildings = () => ask<Building[]>('/building/list')
export const askStores = () => ask<Store[]>('/store/listV2')
