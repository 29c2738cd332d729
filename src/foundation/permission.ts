import type { PermissionStatus } from '../platform/platform'

export const isGranted = (status: PermissionStatus) =>
  status === 'GRANTED' || status === 'GRANTED_WHEN_IN_USE'
