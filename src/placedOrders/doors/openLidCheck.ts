import type { OpenWindow, Platform } from '../../platform/platform'
import LidCheckSheet from './LidCheckSheet.vue'

/** Asks whether somebody has taken their order out of the robot, whose lid closes at `closes`. */
export const openLidCheck = ({ windows }: Pick<Platform, 'windows'>, closes: number): OpenWindow<boolean> =>
  windows.open(LidCheckSheet, { closes }, { dismissible: false })
