import { shallowReactive } from 'vue'
import { offeredDays, offeredTimes, type PossibleTimes } from '../../catalogue/times/offeredTimes'
import { minuteOfDay } from '../../foundation/values/days'
import { shallowUniqueArray } from '../../foundation/values/lists'
import { isSameDay } from '../../foundation/values/time'

/** The most times of a day that show at once. More are looked through hour by hour. */
const MANY = 30

/** Somebody chooses a day, and a time of it. */
export class TimePick {
  readonly days: readonly Date[]
  readonly state

  constructor(
    private readonly possibleTimes: PossibleTimes,
    chosen: Date | null,
    wanted: Date | null = null,
  ) {
    this.days = offeredDays(possibleTimes)
    const first = chosen ?? (wanted && wanted > possibleTimes.earliest ? wanted : possibleTimes.earliest)
    this.state = shallowReactive({
      day: this.days.find((day) => isSameDay(day, first)) ?? this.days[0] ?? first,
      hour: first.getHours(),
      time: chosen,
    })
  }

  /** Hours to choose from; empty where all times of the day show at once. */
  get hours(): number[] {
    const times = this.timesOfDay
    return times.length > MANY ? shallowUniqueArray(times.map((time) => time.getHours())) : []
  }

  get times(): Date[] {
    const { hour } = this.state
    return this.hours.length ? this.timesOfDay.filter((time) => time.getHours() === hour) : this.timesOfDay
  }

  /** What was chosen before is kept as far as the other day has it. */
  chooseDay(day: Date): void {
    const { time } = this.state
    this.state.day = day
    if (time) this.choose(this.nearest(minuteOfDay(time)))
    else this.state.hour = this.nearest(0).getHours()
  }

  /** Chooses the first time of an hour, until people choose another one. */
  chooseHour(hour: number): void {
    this.choose(this.nearest(60 * hour))
  }

  choose(time: Date): void {
    this.state.time = time
    this.state.hour = time.getHours()
  }

  private get timesOfDay(): Date[] {
    return offeredTimes(this.possibleTimes, this.state.day)
  }

  private nearest(minute: number): Date {
    const times = this.timesOfDay
    return times.find((time) => minuteOfDay(time) >= minute) ?? times.at(-1)!
  }
}
