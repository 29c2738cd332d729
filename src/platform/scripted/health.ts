import type { HealthAbility } from '../platform'

export class ScriptedHealth implements HealthAbility {
  allowed = false
  /** Calories of each meal that was added. */
  calories: number[] = []

  async requestCalories(): Promise<boolean> {
    this.allowed = true
    return true
  }

  async addCalories(kilocalories: number): Promise<void> {
    if (!this.allowed) throw new Error('The person has not allowed it')
    this.calories.push(kilocalories)
  }
}
