import { shallowReactive } from 'vue'
import type { MenuView } from '../../catalogue/menu/menuView'
import { dayLabel } from '../../catalogue/times/orderableDays'
import { openChoices } from '../../foundation/screens/choose'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { dateText } from '../../foundation/values/dateText'
import { getDateString } from '../../foundation/values/time'

interface Host {
  readonly view: MenuView
  readonly state: { readonly now: Date }
}

/** For which day people order. */
export class DaysCtrl {
  readonly state = shallowReactive({ chosen: null as Date | null })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly host: Host,
  ) {}

  get date(): Date {
    return this.host.view.date ?? this.host.state.now
  }

  get label(): string {
    return dayLabel(this.date, this.host.state.now, this.use.texts)
  }

  get hasChoice(): boolean {
    return this.host.view.days.length > 1
  }

  async choose(): Promise<void> {
    const { texts } = this.use
    const { days } = this.host.view
    const question = {
      title: texts.t('DATE'),
      choices: days.map((day) => ({
        id: getDateString(day),
        name: dateText(day, 'EEEE, dd MMMM', texts.state.language),
      })),
      chosen: [getDateString(this.date)],
    }
    const [id] = (await this.life.openOne(() => openChoices(this.use, question))) ?? []
    const day = days.find((one) => getDateString(one) === id)
    if (day) this.state.chosen = day
  }
}
