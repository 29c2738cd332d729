/*
 * Answers the request for calories with false and rejects additions.
 */
import type { HealthAbility } from '../platform'

export const noHealthRecord = (): HealthAbility => ({
  requestCalories: async () => false,
  addCalories: () => Promise.reject(new Error('A browser keeps no health record')),
})
