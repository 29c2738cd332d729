import type { Services } from '../../foundation/services'
import { sentLine, type CartLine } from '../cart/cartLine'

interface LockerQuestion {
  lines: readonly CartLine[]
  /** When the order is to lie in the locker. */
  time: Date
  penguinStationId: number | string | null | undefined
  meetingRoomId: number | string
}

/** Stations of lockers that the site knows as collection points. */
export class PenguinLockerService {
  constructor(private readonly use: Services) {}

  /** Whether the station has room for the order at that time. Rejects when nobody can say. */
  async checkSpace({ lines, time, ...station }: LockerQuestion): Promise<boolean> {
    const question = { ...station, cartObj: lines.map(sentLine), selectedTime: time }
    const reply = await this.use.accountBackend.post<{ success?: boolean }>(
      '/penguinLockers/checkSpace',
      question,
    )
    return reply?.success === true
  }

  /** Opens every door behind which the order lies. */
  async openLocker(tradeId: number): Promise<true> {
    const reply = await this.use.accountBackend.post<{ success?: boolean }>(
      '/penguinLockers/openLockerConsumer',
      { tradeId },
    )
    return reply?.success === true || Promise.reject({ message: 'UNABLE_TO_RETRIEVE_LOCKER_INFORMATION' })
  }
}
