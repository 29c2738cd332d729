import { unlessRefused } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { RecurrenceDetails, RecurringOrder } from './recurrence'

/** The backend knows the units by these names, whatever language people read. */
const UNITS = ['Day(s)', 'Week(s)', 'Month(s)']

const sent = ({ timeFrame: { id }, ...details }: RecurrenceDetails) => ({
  timeFrame: { name: UNITS[id], id },
  ...details,
})

/** Orders that come again by themselves. Each operation rejects with what the backend said. */
export class RecurringOrderService {
  constructor(private readonly use: Services) {}

  createRecurringOrder(tradeId: number, recurrenceDetails: RecurrenceDetails): Promise<unknown> {
    const body = { tradeId, recurrenceDetails: sent(recurrenceDetails) }
    return unlessRefused(this.use.accountBackend.post('/trade/createRecurringOrder', body))
  }

  /** `live` ends the schedule: the backend has it the wrong way round. */
  updateRecurringOrder(
    recurrenceDetails: RecurrenceDetails,
    recurringTradeId: number,
    live: boolean,
  ): Promise<unknown> {
    const body = { recurringTradeId, recurrenceDetails: sent(recurrenceDetails), live }
    return unlessRefused(this.use.accountBackend.post('/trade/updateRecurringOrder', body))
  }

  getRecurringOrders(): Promise<RecurringOrder[] | null> {
    return this.use.accountBackend.post('/trade/listRecurringOrders')
  }
}
