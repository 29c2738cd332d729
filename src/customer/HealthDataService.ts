import type { Services } from '../foundation/services'

/** Adds the calories of orders to the phone's health record, for customers who want it. */
export class HealthDataService {
  constructor(private readonly use: Services) {}

  /** Asks for access to the health record. A refusal needs no answer. */
  requestAppleHealthAccess(): void {
    this.use.platform.health.requestCalories().catch(() => {})
  }

  /** Adds the calories of an order that was just placed. */
  storeAppleHealthCalorieData(calories: number): void {
    const { customer, platform } = this.use
    if (calories > 0 && customer.load()?.appleHealthOptIn)
      platform.health.addCalories(calories).catch(() => {})
  }
}
