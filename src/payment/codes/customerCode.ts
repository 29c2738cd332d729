import type { Customer } from '../../customer/customer'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { badgePayIdOf } from '../../ordering/tenders/badgePayId'
import type { BadgePayWallet } from '../../ordering/tenders/purses'
import { CodeCards } from './CodeCards'
import { openCode } from './openCode'

type Person = Pick<Customer, 'building' | 'customerUuid' | 'id'> | null

/** The code by which a till knows the customer; with a suffix, it also knows who pays. */
export function customerCodeOf(customer: Person, suffix: string | number = ''): string {
  if (!customer?.building) return customer?.customerUuid ?? ''
  return [customer.id, customer.building, suffix].filter((part) => part !== '').join('_')
}

/** Suffix that names the badge that pays. */
export function badgeSuffix(
  { customer, stores }: Services,
  badge: Pick<BadgePayWallet, 'entryMode' | 'paymentProviderId' | 'storePaymentTenderId'>,
): string {
  const tenders = stores.getStores().flatMap(({ linkedStorePaymentTenders }) => linkedStorePaymentTenders)
  return `QRVSPT-${badge.paymentProviderId}-${badgePayIdOf(badge, tenders, customer.load())}`
}

interface Wanted {
  title?: string
  /** What pays: a saved card's id, or a badge. */
  suffix?: string | number
  /** True: people choose here which card pays. */
  choosesCard?: boolean
}

/** Shows a till who the customer is. What the till makes of it opens by itself. */
export async function openCustomerCode(use: Services, life: Lifetime, wanted: Wanted = {}): Promise<void> {
  const { actions, customer, customerCode, notices, texts } = use
  // The customer's code without a suffix, to which the till answers whatever card pays.
  const plain = customerCodeOf(customer.load())
  if (!plain) {
    notices.toast(texts.t('ERROR'))
    return
  }
  const cards = wanted.choosesCard ? new CodeCards(use) : undefined
  const payer = () => (cards?.paysInApp ? '' : cards?.card?.id) ?? wanted.suffix
  const code = {
    title: wanted.title ?? texts.t('CUSTOMER_QR_CODE'),
    get text() {
      return customerCodeOf(customer.load(), payer())
    },
    cards,
  }
  customerCode.setCustomerUuid(plain)
  actions.record('show customer QR code')
  await openCode(use, life, code, (window) => {
    customerCode.listenForEposCode()
    customerCode.present(window)
  })
  actions.record('hide customer QR code')
}
