import type { Building } from '../../../buildings/building'
import { AllowanceType, type Allowance } from '../../../customer/allowance'
import type { CustomerSubscription } from '../../../customer/customer'
import type { Subscription } from '../../../engagement/SubscriptionsService'
import type { RouteName } from '../../../foundation/navigation/routes'
import type { TextKey } from '../../../foundation/texts/keys'
import type { TesselWallet } from '../../../ordering/tenders/purses'

/** One way to pay, and what is left of it. */
export interface WalletTile {
  id: string
  /** Name of the means of payment, or what it is for. */
  name: string
  /** The amount, or whatever else stands large. Empty where the name says it all. */
  message: string
  /** Picture of the site, for a salary allowance. */
  picture?: string
  /** When it can be used today. */
  hours?: string
  link?: RouteName
}

export interface WalletFacts {
  building: Partial<Building>
  allStoresAreViewOnly: boolean
  /** True: the customer has a card or has paid before, or it isn't known yet. Then they aren't told to add one. */
  hasPaidBefore: boolean
  /** What the phone itself pays with. */
  phoneWallet: 'applePay' | 'googlePay' | null
  credit: number
  allowances: readonly Allowance[]
  subscriptions: readonly Subscription[]
  joined: readonly CustomerSubscription[]
  purses: readonly TesselWallet[]
}

interface Words {
  t: (key: TextKey, values?: Record<string, string>) => string
  money: (amount: number) => string
  clock: (hour: number, minute: number) => string
  logo: (file: string) => string
}

const days = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'] as const

/** What the customer can pay with here. Nothing where the site pays. */
export function walletTiles(facts: WalletFacts, words: Words, now: Date): WalletTile[] {
  const { allowances, building, credit, joined, subscriptions, purses } = facts
  if (building.isFreeIssue) return []
  const tiles: WalletTile[] = [...firstMethod(facts, words)]
  if (credit)
    tiles.push({
      id: 'credit',
      name: words.t('CREDIT'),
      message: words.money(credit),
      link: 'app.select-payment',
    })
  tiles.push(...allowances.map((allowance) => allowanceTile(allowance, building, words, now)))
  for (const { subscriptionId } of joined) {
    const subscription = subscriptions.find(({ id }) => id === subscriptionId)
    if (subscription)
      tiles.push({
        id: `subscription-${subscriptionId}`,
        name: subscription.name || 'subscription',
        message: '',
        link: 'app.subscriptions',
      })
  }
  return [...tiles, ...purses.map((purse) => campusTile(purse, words))]
}

/** The tile for people who have nothing to pay with yet. */
function firstMethod(facts: WalletFacts, { t }: Words): WalletTile[] {
  const { allStoresAreViewOnly, building, hasPaidBefore, phoneWallet } = facts
  if (building.hasViewOnly || allStoresAreViewOnly || hasPaidBefore) return []
  const tile = { id: 'paymentMethods', link: 'app.select-payment' } as const
  if (phoneWallet === 'applePay') return [{ ...tile, name: 'Apple Pay', message: t('READY_TO_USE') }]
  if (phoneWallet === 'googlePay') return [{ ...tile, name: '', message: t('GOOGLE_PAY_LINKED') }]
  return [{ ...tile, name: t('CARD_PAYMENT'), message: '' }]
}

function allowanceTile(
  allowance: Allowance,
  { logoImage }: Partial<Building>,
  words: Words,
  now: Date,
): WalletTile {
  const { allowanceId, allowanceName, amountLimit, amountSpent, percentageDiscount, type } = allowance
  const tile = { id: `allowance-${allowanceId}`, hours: hoursOfToday(allowance, words, now) }
  const name = allowanceName || words.t('ALLOWANCE')
  if (percentageDiscount > 0) return { ...tile, name, message: `${percentageDiscount}%` }
  if (type !== AllowanceType.SalaryDeduction)
    return { ...tile, name, message: words.money(amountLimit - amountSpent) }
  const message = words.t('_NUMBER__SALARY_SPENT', { number: words.money(amountSpent) })
  return { ...tile, name: '', message, ...(logoImage && { picture: words.logo(logoImage) }) }
}

/** The hours of today in which an allowance counts; empty where that is all day. */
function hoursOfToday(allowance: Allowance, { clock, t }: Words, now: Date): string {
  const { closeHour, closeMinute, openHour, openMinute } = allowance
  if (closeHour === undefined || closeMinute === undefined) return ''
  if (openHour === undefined || openMinute === undefined) return ''
  const isWholeDay = openHour * 60 + openMinute === 0 && closeHour * 60 + closeMinute >= 23 * 60 + 59
  if (isWholeDay) return ''
  return `${t(days[now.getDay()]!)} ${clock(openHour, openMinute)} - ${clock(closeHour, closeMinute)}`
}

function campusTile(purse: TesselWallet, { t }: Words): WalletTile {
  const { balanceText, balanceTextCheckout, externalName, name, tenderId } = purse
  const balance = balanceTextCheckout || balanceText || ''
  return {
    id: `tessel-${tenderId}`,
    name: externalName || name || t('TESSEL_WALLET'),
    message: balance === 'N/A' ? '' : balance,
    link: 'app.select-payment',
  }
}
