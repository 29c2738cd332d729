/** The courier's part of a delivery. Times are milliseconds since the epoch. */
export interface DeliveryJob {
  provider?: 'Stuart' | 'StuartTwo' | 'Quiqup' | 'Postmates' | 'Kiwi' | (string & {}) | null
  /** The provider's own state of the job. */
  state?: number | null
  delivery?: DeliveryProgress | null
}

export interface DeliveryProgress {
  /** The provider's own state of the delivery. */
  state?: number | null
  complete?: boolean | null
  driver?: DeliveryDriver | null
  stuartEtaToDestination?: number | null
  stuartTwoEtaToDestination?: number | null
  quorvoEtaToDestination?: number | null
  postmatesDropoffEta?: number | null
  dropoffDeadline?: number | null
  dropoffEta?: number | null
}

/** A courier, or a robot. */
export interface DeliveryDriver {
  name?: string | null
  phone?: string | null
  latitude?: number | null
  longitude?: number | null
  quiqupEtaToDestination?: number | null
}
