import type { HealthAbility } from '../platform'

export class ScriptedHealth implements HealthAbility {
  allowed = false
  /** Of each meal that was added. */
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
