import type { DeviceAbility, DeviceInfo } from '../platform'

const phone: DeviceInfo = {
  platform: 'iOS',
  version: '18.2',
  model: 'iPhone17,1',
  serial: 'C0FFEE',
  uuid: 'a-phone',
}

export const scriptedDevice = (info: DeviceInfo | null = phone, language = 'en-GB'): DeviceAbility => ({
  info: async () => info,
  language: () => language,
})
