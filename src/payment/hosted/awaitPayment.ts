import { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import type { CloudRecord, OpenPage } from '../../platform/platform'
import { readUpdate, type PaymentUpdate, type PaymentUpdateSource } from './paymentUpdates'

type Uses = Pick<Services, 'accountBackend' | 'events' | 'platform'>

/** By which a payment's result is known. */
export interface PaymentKeys {
  reference: string
  /** The backend is asked by this one instead. */
  askBy?: string
}

const PAUSE = 5_000

/** Looks once. Null: there is no result, or nobody can be reached. */
export async function lookForPayment(
  { accountBackend, platform }: Uses,
  source: PaymentUpdateSource,
  { askBy, reference }: PaymentKeys,
): Promise<PaymentUpdate | null> {
  const { collection, key, status } = source
  const told = status
    ? await accountBackend.get<CloudRecord>(status + encodeURIComponent(askBy ?? reference)).catch(() => null)
    : null
  const update = told?.success === true && !told.err ? readUpdate(source, told) : null
  if (update) return update
  const found = key
    ? platform.cloud.query(collection, [{ field: key, is: '==', value: reference }])
    : platform.cloud.get(`${collection}/${reference}`).then((record) => [{ record }])
  const updates = (await found.catch(() => [])).map(({ record }) => readUpdate(source, record))
  return updates.find((one) => one !== null) ?? null
}

/**
 * Waits until a payment on its provider's page has ended, whatever screen shows meanwhile. Null: nobody has heard of it
 * in time. As long as the page is open, its closing is waited for: somebody may still be paying.
 */
export function awaitPayment(
  use: Uses,
  source: PaymentUpdateSource,
  keys: PaymentKeys,
  page: OpenPage,
): Promise<PaymentUpdate | null> {
  const { collection, key, patience, status } = source
  const { cloud } = use.platform
  const wait = new Lifetime()
  return new Promise((resolve) => {
    let isOpen = true
    let isLate = false
    /** Of several answers, the first counts. */
    const end = (update: PaymentUpdate | null) => {
      if (wait.ended) return
      wait.end()
      resolve(update)
    }
    const hear = (record: CloudRecord | null) => {
      const update = readUpdate(source, record)
      if (update) end(update)
    }
    const look = async () => {
      const update = await lookForPayment(use, source, keys)
      if (update || (isLate && !isOpen)) end(update)
    }

    const condition = { field: key ?? '', is: '==', value: keys.reference } as const
    wait.onEnd(
      key
        ? cloud.watchQuery(collection, [condition], ({ record }) => hear(record))
        : cloud.watch(`${collection}/${keys.reference}`, hear),
    )
    const stopAsking = status ? wait.every(PAUSE, () => void look()) : () => {}
    wait.after(patience, () => {
      isLate = true
      stopAsking()
      // A phone that has slept wakes up with the time over.
      void look()
    })
    const closed = () => {
      isOpen = false
      void look()
    }
    wait.onEnd(page.follow({ closed }))
    wait.onEnd(use.events.on('walletOpened', () => void look()))
    wait.onEnd(use.events.on('userLogOut', () => end(null)))
  })
}

declare module '../../foundation/events' {
  interface AppEvents {
    /** Somebody looks at their money: what was paid elsewhere is looked for at once. */
    walletOpened: undefined
  }
}
