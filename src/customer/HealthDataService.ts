import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'customer' | 'platform'>

/** Adds the calories of orders to the phone's health record, for customers who want it. */
export class HealthDataService {
  constructor(private readonly use: Uses) {}

  /** A refusal is the person's own business. */
  requestAppleHealthAccess(): void {
    this.use.platform.health.requestCalories().catch(() => {})
  }

  /** Called after every order. */
  storeAppleHealthCalorieData(calories: number): void {
    const { customer, platform } = this.use
    if (calories > 0 && customer.load()?.appleHealthOptIn)
      platform.health.addCalories(calories).catch(() => {})
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly healthData: HealthDataService
  }
}
