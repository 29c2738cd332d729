import { Busy } from '../foundation/screens/busy'
import { fetchWindow } from '../foundation/screens/fetchWindow'
import type { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import type { PastOrder } from '../ordering/cart/pastCart'

/** The usual with one tap. Whatever is tapped while one of them is on its way, or shows, begins nothing. */
export class ExpressTaps<Button extends string> {
  private readonly sheet = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    /** Marks the button until the sheet is there. */
    private readonly coming: Busy<Button>,
  ) {}

  get areBusy(): boolean {
    return this.sheet.now
  }

  async order(order: PastOrder, button: Button): Promise<void> {
    await this.sheet.run(async () => {
      const taken = await this.coming.run(async () => {
        const code = await fetchWindow(this.use, () => import('./openExpressCheckout'))
        return code?.openExpressCheckout(this.use, this.life, order)
      }, button)
      await taken?.show()
    })
  }
}
