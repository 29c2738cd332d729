import { watch } from 'vue'
import type { Lifetime } from './Lifetime'

/** Resolves once `holds` is true, as far as what it reads is reactive; never when the screen goes before. */
export async function until(life: Lifetime, holds: () => boolean): Promise<void> {
  if (holds()) return
  await new Promise<void>((resolve) => {
    const stop = watch(holds, () => {
      forget()
      stop()
      resolve()
    })
    const forget = life.onEnd(stop)
  })
}
